/** For a button that stays pressed: what a screen reader is told of it. */
export const toggled = (isOn: boolean | undefined) => ({ "aria-selected": isOn });
