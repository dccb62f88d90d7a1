import type { ReactNode } from "react";
import { useStrayPresses } from "#/src/design-system/stray-presses";
import { selectIsCallingForHelp } from "../../engine/emergency-call";
import { useCallStore } from "../../engine/store";

const JUST_ASKED_MS = 2500;

const Hold = (): ReactNode => useStrayPresses({ ms: JUST_ASKED_MS }).shield;

/** Over "End Call": help isn't hung up by the finger that has asked for it, however long it took until it was called. */
export const HeldEnd = (): ReactNode => (useCallStore(selectIsCallingForHelp) ? <Hold /> : null);
