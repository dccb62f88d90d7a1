/** "compact" stands inside a sheet. */
export type AddressSuggestionListVariant = "default" | "compact";

/** The sizes in px up to which the list's texts follow the phone's font scale. */
export const ADDRESS_SUGGESTION_FONT_CAPS = { title: 22, body: 16, manualAction: 20 } as const;
