export const busy = (isBusy: boolean) => ({ "aria-busy": isBusy });
