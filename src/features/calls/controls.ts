import { beginPress } from "#/src/design-system/stray-presses/presses";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { MavuRtc } from "#/src/platform/rtc";
import { endCall } from "./engine/end-call";
import { getCallParticipantTitle } from "./engine/participant-names";
import { startCall } from "./engine/start-call";
import { useCallStore } from "./engine/store";
import type { CallEntry, CallKind } from "./engine/types";

interface CallView
  extends Pick<CallEntry, "state" | "otherSideNumber" | "isOnHold" | "isReconnecting" | "callResult"> {
  id: string;
  title: string;
  transcript: string[];
  notices: string[];
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    calls: {
      start(number: string, originScreen?: string, kind?: CallKind): Promise<void>;
      end(callId?: string): Promise<void>;
      hold(callId: string): Promise<void>;
      resume(callId: string): Promise<void>;
      /** The calls as the app knows them, the one on the screen by its id. */
      list(): { activeCallId: string | null; calls: CallView[] };
    };
  }
}

function list() {
  const { activeCallId, calls } = useCallStore.getState();
  const views = [...calls].map(([id, entry]): CallView => {
    const { state, otherSideNumber, isOnHold, isReconnecting, callResult, messages } = entry;
    const transcript = [...messages.values()].map(({ text }) => text);
    return {
      id,
      state,
      otherSideNumber,
      isOnHold,
      isReconnecting,
      callResult,
      transcript,
      notices: entry.footerAccessories.map(({ text }) => text),
      title: getCallParticipantTitle(entry),
    };
  });
  return { activeCallId, calls: views };
}

if (HAS_PHONE_CONTROLS) {
  exposeControls("calls", {
    start(number, originScreen, kind = "relay") {
      // Stands for a press on a button somewhere else.
      beginPress({ x: -1000, y: -1000 });
      return startCall(kind, number, originScreen);
    },
    end: endCall,
    hold: MavuRtc.holdCall,
    resume: MavuRtc.resumeCall,
    list,
  });
}
