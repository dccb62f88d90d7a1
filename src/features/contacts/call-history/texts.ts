import { t } from "@lingui/core/macro";
import { formatPreferredTime } from "#/src/foundation/times/time-labels";
import type { ContactCallHistoryCall } from "./calls";

export { formatCallHistoryDateLabel } from "#/src/foundation/times/time-labels";

export const formatCallHistoryTime = (startedAt: string, locale?: string): string =>
  formatPreferredTime(startedAt, locale);

export function formatCallHistoryTitle(direction: ContactCallHistoryCall["direction"]): string | undefined {
  switch (direction) {
    case "incoming":
      return t`Incoming call`;
    case "outgoing":
      return t`Outgoing call`;
    case "canceled":
      return t`Canceled call`;
    default:
      return undefined;
  }
}

/** In seconds below one minute, else in whole minutes. */
export function formatCallHistoryDuration(duration: number | undefined): string | undefined {
  if (duration === undefined || !Number.isFinite(duration) || duration < 1) return undefined;
  const seconds = Math.floor(duration);
  if (seconds < 60) return seconds === 1 ? t`1 second` : t`${seconds} seconds`;
  const minutes = Math.floor(seconds / 60);
  return minutes === 1 ? t`1 minute` : t`${minutes} minutes`;
}
