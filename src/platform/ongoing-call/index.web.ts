import type { KeepCallGoing } from "./contract";

/** A page in the background works on by itself. */
export const keepCallGoing: KeepCallGoing = () => () => {};
