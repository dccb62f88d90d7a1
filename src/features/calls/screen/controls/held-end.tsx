import { type ReactNode, useState } from "react";
import { useStrayPresses } from "#/src/design-system/stray-presses";
import { selectIsCallingForHelp } from "../../engine/emergency-call";
import { isParticipantOnCall } from "../../engine/participant-names";
import { useCallStore } from "../../engine/store";
import type { MavuRelayCallViewProps } from "../contract";

const JUST_ASKED_MS = 2500;

const Hold = (): ReactNode => useStrayPresses({ ms: JUST_ASKED_MS }).shield;

/** Over "End Call": whoever has just been added, and help from the first, isn't hung up by the finger that asked for them. */
export function HeldEnd({ participants }: Pick<MavuRelayCallViewProps, "participants">) {
  const isForHelp = useCallStore(selectIsCallingForHelp);
  const parties = Object.values(participants).filter(isParticipantOnCall).length;
  const [partiesBefore] = useState(isForHelp ? 0 : parties);
  return parties > partiesBefore ? <Hold key={parties} /> : null;
}
