import { t } from "@lingui/core/macro";
import { getLogger } from "#/src/foundation/logger";
import { type IncomingCall, useRingerStore } from "#/src/platform/rtc/ringer";
import {
  dismissIncomingCalls,
  forgetSaidToCall,
  showIncomingCall,
  useSaidToCalls,
} from "#/src/services/notifications/incoming-calls";
import { getCountryCode } from "../engine/cached-user";
import { resolveParticipantName } from "../engine/participants";

const logger = getLogger("incoming-call");

/** How often the app is drawn: none while Android has taken its screens away, two while it replaces them. */
let screens = 0;
const shown = new Set<string>();

async function show({ callId, number, displayName }: IncomingCall): Promise<void> {
  const caller = displayName || (await resolveParticipantName(number, getCountryCode()));
  if (shown.has(callId)) await showIncomingCall(callId, number, caller || t`Unknown caller`);
}

function follow(): void {
  const ringing = screens === 0 ? useRingerStore.getState().ringing : [];
  for (const callId of shown) {
    if (ringing.some((call) => call.callId === callId)) continue;
    shown.delete(callId);
    void dismissIncomingCalls(callId);
  }
  for (const call of ringing) {
    if (useSaidToCalls.getState()[call.callId] === "decline") {
      forgetSaidToCall(call.callId);
      call.decline();
    } else if (!shown.has(call.callId)) {
      shown.add(call.callId);
      show(call).catch((error: unknown) =>
        logger.warn("The call's notification could not be shown", { error }),
      );
    }
  }
}
useRingerStore.subscribe(follow);
useSaidToCalls.subscribe(follow);

/** While a call goes on, others come in though Android has taken the screens away, which show them. An answer brings those back. */
export function ringWithoutScreens(): () => void {
  screens++;
  follow();
  return () => {
    screens--;
    follow();
  };
}
