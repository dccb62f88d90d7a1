import type { SetOngoingCall } from "./contract";

/** A page in the background works on by itself. */
export const setOngoingCall: SetOngoingCall = () => {};
