import type { LineHost } from "#/server/line/line";

/** What a line asks of its service, where a test plays that. */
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
