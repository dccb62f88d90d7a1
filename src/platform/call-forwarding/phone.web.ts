import { wait } from "#/packages/core/wait";
import { change as changeAppState } from "../app-state";
import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { dialCarrierCode } from "../rtc/carrier-codes";
import type { CallForwardingModule, CodeResult } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    /** The codes that the phone was given, the latest last. */
    callForwarding: { dialled(): readonly string[] };
  }
}

/** The phone's own screen lies over the app for as long as it calls a code. */
const CALL_MS = 800;

export function createCallForwarding(): CallForwardingModule {
  const dialled: string[] = [];
  if (HAS_PHONE_CONTROLS) exposeControls("callForwarding", { dialled: () => dialled });

  async function send(code: string): Promise<CodeResult> {
    dialled.push(code);
    try {
      return { answer: await dialCarrierCode(code) };
    } catch (reason) {
      return { error: String(reason) };
    }
  }

  async function call(code: string): Promise<CodeResult> {
    const result = await send(code);
    if (!("error" in result)) {
      changeAppState("background");
      void wait(CALL_MS).then(() => changeAppState("active"));
    }
    return result;
  }

  return {
    sendUssdCode: send,
    sendPhoneCallStrict: call,
    sendPhoneCall: call,
    openDialer: call,
    openPhonePrompt: call,
    getCallForwardingIndicator: async () => ({ error: "A browser has no SIM" }),
  };
}
