import { wait } from "#/packages/core/wait";
import { ensureUser } from "#/src/api/queries/user";
import { isRevokedNumber } from "#/src/api/revoked-number";
import { CallForwardingModule, type UssdRequestMetadata } from "#/src/platform/call-forwarding";
import { MavuPermissions } from "#/src/platform/permissions";
import type { BaseCallForwardingAction, CallForwardingCarrier } from "./carrier";

/** The longest that the phone may take to begin the call to a code. */
const CALL_ATTEMPT_TIMEOUT_MS = 8000;

/** Any other character in the number would change the code that it is put into. */
const PLAIN_NUMBER = /^\+?\d+$/;

function stripCallingCode(number: string, callingCode: string): string {
  const prefix = `+${callingCode.replace(/^\+/, "")}`;
  return number.startsWith(prefix) ? number.slice(prefix.length) : number;
}

/** The text to dial, or null where the user's service number is not one to forward calls to. */
async function buildCallForwardingCommand(
  { commands }: CallForwardingCarrier,
  action: BaseCallForwardingAction,
): Promise<string | null> {
  const { prefix, suffix, useNumber } = commands[action];
  if (!useNumber) return prefix + suffix;
  const user = await ensureUser();
  const serviceNumber = user.quendo_number?.trim();
  const callingCode = user.calling_code?.trim();
  if (!serviceNumber || !callingCode || isRevokedNumber(serviceNumber)) return null;
  const number = stripCallingCode(serviceNumber, callingCode);
  return PLAIN_NUMBER.test(number) ? prefix + number + suffix : null;
}

function buildUssdRequestMetadata(
  { name, countryCode, commands }: CallForwardingCarrier,
  action: BaseCallForwardingAction,
): UssdRequestMetadata {
  const { prefix, suffix, useNumber } = commands[action];
  return {
    carrierName: name,
    carrierCountryCode: countryCode ?? "",
    action,
    commandPrefix: prefix,
    commandSuffix: suffix,
    commandUseNumber: useNumber ? "true" : "false",
  };
}

async function mayCall(): Promise<boolean> {
  if ((await MavuPermissions.checkPermission("call_phone")) === "granted") return true;
  return (await MavuPermissions.requestPermission("call_phone")) === "granted";
}

const withCallAttemptTimeout = <Result>(call: Promise<Result>): Promise<Result | null> =>
  Promise.race([call, wait(CALL_ATTEMPT_TIMEOUT_MS).then(() => null)]);

/** Whether the phone took the carrier's code. What the carrier made of it only the backend can tell. */
export async function runCallForwardingAction(
  carrier: CallForwardingCarrier,
  action: BaseCallForwardingAction,
): Promise<boolean> {
  try {
    const code = await buildCallForwardingCommand(carrier, action);
    if (code === null || !(await mayCall())) return false;
    const result: unknown =
      carrier.flow === "gsm"
        ? await CallForwardingModule.sendUssdCode(code, buildUssdRequestMetadata(carrier, action))
        : await withCallAttemptTimeout(CallForwardingModule.sendPhoneCallStrict(code));
    return typeof result === "object" && result !== null && !("error" in result);
  } catch {
    return false;
  }
}
