const SECOND = 1000;
const MINUTE = 60 * SECOND;

/** Named durations in milliseconds. */
export const STALE = {
  SECONDS: { FIFTEEN: 15 * SECOND, THIRTY: 30 * SECOND },
  MINUTES: {
    ONE: MINUTE,
    THREE: 3 * MINUTE,
    FIVE: 5 * MINUTE,
    TEN: 10 * MINUTE,
    THIRTY: 30 * MINUTE,
  },
  HOURS: { ONE: 60 * MINUTE },
  INFINITY: Number.POSITIVE_INFINITY,
} as const;
