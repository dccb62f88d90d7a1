import { startActivityAsync } from "expo-intent-launcher";
import { appState } from "../app-state";
import { createReturnWait } from "../app-state/return-wait";
import { linking } from "../linking";
import type { CallForwardingModule, CodeResult } from "./contract";

const addressOf = (code: string) => `tel:${encodeURIComponent(code)}`;

/** The phone calls the code itself, without a press in its dialer. Fails where the app may not call. */
const call = (code: string) => startActivityAsync("android.intent.action.CALL", { data: addressOf(code) });

/** The phone shows the network's answer on a screen of its own: the user has seen it once they are back. */
async function callAndReturn(code: string): Promise<CodeResult> {
  const userReturn = createReturnWait();
  userReturn.start();
  try {
    await Promise.race([userReturn.wait, call(code).then(() => userReturn.wait)]);
    return { called: true };
  } finally {
    userReturn.cancel();
  }
}

/** The call has begun when its screen lies over the app. */
async function beginCall(code: string): Promise<CodeResult> {
  let stopWatching = () => {};
  const isCovered = new Promise<void>((resolve) => {
    const subscription = appState.onChange((state) => state !== "active" && resolve());
    stopWatching = () => subscription.remove();
  });
  try {
    await Promise.race([isCovered, call(code)]);
    return { called: true };
  } finally {
    stopWatching();
  }
}

async function openDialer(code: string): Promise<CodeResult> {
  await linking.openURL(addressOf(code));
  return { opened: true };
}

/** What every phone can do. Only the app's own module reads the network's answer. */
export const createCallForwarding = (): CallForwardingModule => ({
  sendUssdCode: callAndReturn,
  sendPhoneCallStrict: beginCall,
  sendPhoneCall: beginCall,
  openDialer,
  openPhonePrompt: openDialer,
  getCallForwardingIndicator: async () => ({ error: "This phone doesn't tell whether calls are forwarded" }),
});
