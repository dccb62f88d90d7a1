export type AlertTextRole = "title" | "message" | "button";

const TEXTS = {
  title: { typography: "headlineSmall", fontSize: 24, lineHeight: 32, largest: 32 },
  message: { typography: "bodyMedium", fontSize: 14, lineHeight: 20, largest: 28 },
  button: { typography: "labelLarge", fontSize: 14, lineHeight: 20, largest: 24 },
} as const;

/** The largest font scale that the texts of the list of buttons follow. */
export const ALERT_RN_FONT_MULTIPLIERS = { title: 1.6, message: 2, button: 1.5 } as const;

/** The dialog multiplies these sizes by the phone's font scale. They are reduced where a text would grow too large. */
export function getCappedAlertComposeTextStyle(role: AlertTextRole, fontScale: number) {
  const { typography, fontSize, lineHeight, largest } = TEXTS[role];
  const scale = Math.max(1, fontScale);
  const share = Math.min(scale, largest / fontSize) / scale;
  return { typography, fontSize: fontSize * share, lineHeight: lineHeight * share };
}
