import type { Subscription } from "../subscription";

/** The latest listener is asked first; answering true consumes the press, else the screen goes back. */
export type OnHardwareBack = (listener: () => boolean) => Subscription;
