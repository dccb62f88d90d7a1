import { wait } from "#/packages/core/wait";
import { isDebuggerEnabled, useDebugStore } from "#/src/foundation/debug";

export const CALL_FORWARDING_DEBUG_PANEL_ID = "call-forwarding";
const CALL_FORWARDING_MOCK_DELAY_MS = 5000;
export const CALL_FORWARDING_VERIFICATION_MOCK_KEY = "verificationMock";
export const CALL_FORWARDING_VERIFICATION_MOCK_OPTIONS = ["Off", "Success", "Failure"] as const;
export const CALL_FORWARDING_VERIFY_CONNECTION_MOCK_KEY = "verifyConnectionMock";
export const CALL_FORWARDING_VERIFY_CONNECTION_MOCK_OPTIONS = CALL_FORWARDING_VERIFICATION_MOCK_OPTIONS;
export const CALL_FORWARDING_SKIP_ACTIVATE_COMMAND_MOCK_KEY = "skipActivateCommandMock";
export const CALL_FORWARDING_TROUBLESHOOT_RESET_MOCK_KEY = "troubleshootResetMock";
export const CALL_FORWARDING_TROUBLESHOOT_ACTION_MOCK_OPTIONS = CALL_FORWARDING_VERIFICATION_MOCK_OPTIONS;

const readOverride = (key: string): unknown =>
  isDebuggerEnabled() ? useDebugStore.getState().overrides[CALL_FORWARDING_DEBUG_PANEL_ID]?.[key] : undefined;

/** The outcome that a developer asked for, after the time that the real one might take; nothing without a wish. */
export async function resolveMockedOutcome(key: string): Promise<"success" | "failure" | undefined> {
  const wish = readOverride(key);
  if (wish !== "Success" && wish !== "Failure") return undefined;
  await wait(CALL_FORWARDING_MOCK_DELAY_MS);
  return wish === "Success" ? "success" : "failure";
}

export const shouldSkipActivateCommand = (): boolean =>
  readOverride(CALL_FORWARDING_SKIP_ACTIVATE_COMMAND_MOCK_KEY) === true;
