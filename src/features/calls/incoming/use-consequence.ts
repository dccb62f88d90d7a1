import { useLingui } from "@lingui/react/macro";
import { CallDirection } from "#/src/platform/rtc/contract";
import { getCallParticipantTitle } from "../engine/participant-names";
import { isOver, selectActiveCall, selectIsCallActive } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallStoreState } from "../engine/types";

const selectPartner = (state: CallStoreState) => {
  const call = selectActiveCall(state);
  return call ? getCallParticipantTitle(call) : undefined;
};

/** Whether the user has called somebody and the call isn't over. */
const selectIsCalling = (state: CallStoreState) => {
  const call = selectActiveCall(state);
  return call?.direction === CallDirection.Outgoing && !isOver(call);
};

/** What answering another call does to the one that the user is on. */
export function useConsequence(): string | undefined {
  const { t } = useLingui();
  const partner = useCallStore(selectPartner);
  const isTalking = useCallStore(selectIsCallActive);
  const isCalling = useCallStore(selectIsCalling);
  if (isTalking) return t`Your call with ${partner} will be put on hold`;
  return isCalling ? t`Your call to ${partner} will end` : undefined;
}
