import type { ReactNode } from "react";
import { useStrayPresses } from "#/src/design-system/stray-presses";
import { selectIsCallingForHelp } from "../../engine/emergency-call";
import { useCallStore } from "../../engine/store";

const JUST_ASKED_MS = 2500;

const Hold = (): ReactNode => useStrayPresses({ ms: JUST_ASKED_MS }).shield;

/** Covers "End Call" when a 911 call has just begun: another press of the finger that started it must not end it. */
export const HeldEnd = (): ReactNode => (useCallStore(selectIsCallingForHelp) ? <Hold /> : null);
