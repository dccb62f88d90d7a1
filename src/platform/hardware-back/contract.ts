import type { Subscription } from "../subscription";

/** The latest listener is asked first; answering true consumes the press, else the screen goes back. */
export type OnHardwareBack = (listener: () => boolean) => Subscription;

/** Until removed, a browser's own Back button does what the phone's back key does. Does nothing on a phone. */
export type HoldBrowserBack = () => Subscription;
