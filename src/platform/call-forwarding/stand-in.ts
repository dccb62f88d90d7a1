import { linking } from "../linking";
import type { CallForwardingModule, CodeResult } from "./contract";

/** The phone's dialer takes a code over from a link; the user then calls it. */
async function openDialer(code: string): Promise<CodeResult> {
  await linking.openURL(`tel:${encodeURIComponent(code)}`);
  return { opened: true };
}

/** What every phone can do. Only the app's own module calls a code by itself or reads the network's answer. */
export const createCallForwardingStandIn = (): CallForwardingModule => ({
  sendUssdCode: openDialer,
  sendPhoneCallStrict: openDialer,
  sendPhoneCall: openDialer,
  openDialer,
  openPhonePrompt: openDialer,
  getCallForwardingIndicator: async () => ({ error: "This phone doesn't tell whether calls are forwarded" }),
});
