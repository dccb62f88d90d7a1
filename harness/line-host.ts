import type { LineHost } from "#/server/line/line";

/** Stands in for the service in tests of a line. */
export const PLAYED_HOST = {
  user: () => ({
    id: "casey",
    number: "+12125550150",
    language: "en-US",
    voice: { speaks: true, transcribed: true, shownNumber: "" },
    hidesBadLanguage: false,
  }),
  isBlocked: () => false,
  dialCode: (code) => code,
  steerable: true,
} satisfies Partial<LineHost>;
