export const windowName = (name: string | undefined) => ({ "aria-label": name });
