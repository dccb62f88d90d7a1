/** In a page, a button can't be selected: readers of the screen would keep quiet about it. */
export const toggled = (isOn: boolean | undefined) => ({ "aria-pressed": isOn });
