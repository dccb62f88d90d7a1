import { t } from "@lingui/core/macro";
import { analytics } from "#/src/analytics/analytics";
import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import { CallState, type PipState } from "#/src/platform/rtc/contract";
import { getEntry } from "../engine/selectors";
import { useCallDisplaySettingsStore } from "../preferences";

const logger = getLogger("call-listeners");

let isActivationCounted = false;

/** Captions outside the app are an extra: a call goes on without them. */
function guarded(operation: string, run: () => void): void {
  try {
    run();
  } catch (error) {
    logger.error(`[pip] ${operation} threw`, { error });
  }
}

export function maybeEnablePipForCall(callId: string): void {
  if (!useCallDisplaySettingsStore.getState().pipCaptionsEnabled) return;
  guarded("enablePipCaptions", () => {
    if (!MavuRtc.enablePipCaptions) {
      logger.warn("[pip] the native module has no picture-in-picture captions yet");
      return;
    }
    MavuRtc.setPipCaptionsStrings?.({
      connecting: t`Connecting…`,
      connected: t`Connected`,
      reconnecting: t`Reconnecting…`,
      callEnded: t`Call ended`,
    });
    MavuRtc.enablePipCaptions(callId, getEntry(callId)?.displayName);
    MavuRtc.setPipCaptionsCallState?.(CallState.Connecting);
  });
}

export const setPipCallState = (state: CallState | "reconnecting"): void =>
  guarded(`setPipCaptionsCallState(${state})`, () => MavuRtc.setPipCaptionsCallState?.(state));

export const disablePip = (): void => guarded("disablePipCaptions", () => MavuRtc.disablePipCaptions?.());

/** The phone may repeat itself: an activation counts once until the captions are gone again. */
export function handlePipStateChangedEvent(state: PipState, reason?: string): void {
  if (state === "active") {
    if (!isActivationCounted) void analytics.track("pip_captions_activated");
    isActivationCounted = true;
  } else if (state === "inactive") {
    isActivationCounted = false;
  } else if (state === "failed-to-start") {
    void analytics.track("pip_captions_failed_to_start", { reason: reason ?? "unknown" });
  } else {
    logger.warn(`[pipStateChanged] unknown state: ${state}`);
  }
}
