import { t } from "@lingui/core/macro";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import type { ResolvedDeepLink } from "#/src/foundation/links/routes";
import type { Logger } from "#/src/foundation/logger";
import { formatForDisplay, maskPhoneNumber } from "#/src/foundation/phone-numbers/phone-number";

/** What links ask of the call engine; it lies above the services, so it registers itself. */
interface CallActions {
  /** During a call, only emergency numbers can be called. */
  canCall(number: string): boolean;
  /** Tells the user of its failures itself. */
  startCall(callKind: "relay", number: string, originScreen: "deep-link"): unknown;
  /** Shows a call that the phone's own dialer has started; false without a number. */
  handleNativeCallAction(link: ResolvedDeepLink, logger: Logger): boolean;
}

let callActions: CallActions | undefined;

export function registerCallActions(actions: CallActions): void {
  callActions = actions;
}

/** Runs what a link stands for, and tells whether it could. */
export function runAction(link: ResolvedDeepLink, logger: Logger): boolean {
  const { action } = link.route;
  switch (action) {
    case undefined:
      return false;
    case "call":
      return offerCall(link.queryParams.number, logger);
    case "native-call":
      return callActions?.handleNativeCallAction(link, logger) ?? false;
    default:
      logger.warn("[deep-links] unknown action", { action });
      return false;
  }
}

/** Any page or app can send a link, so it is the user who decides on the call. */
function offerCall(dialled: string | undefined, logger: Logger): boolean {
  if (!dialled) {
    logger.warn("[deep-links] /call missing number query param");
    return false;
  }
  logger.info("[deep-links] /call action", { number: maskPhoneNumber(dialled) });
  const number = formatForDisplay(dialled);
  if (callActions?.canCall(dialled) === false) {
    toast.error(t`Can't call ${number} during another call.`);
    return true;
  }
  Alert.alert(t`Call ${number}?`, undefined, [
    { text: t`Cancel`, style: "cancel" },
    { text: t`Call`, onPress: () => void callActions?.startCall("relay", dialled, "deep-link") },
  ]);
  return true;
}
