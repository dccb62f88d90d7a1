import { t } from "@lingui/core/macro";
import { type RefObject, useState } from "react";
import { MavuIcon } from "#/src/design-system/icon";
import { toast } from "#/src/design-system/toast";
import type { RecognitionSetup } from "./recognition-setup";

const TOAST_MS = 6000;
const DEGRADED = "lt-network-degraded";
const INTERRUPTED = "lt-network-interrupted";

/** Tells trouble of the network from other failures, for sessions that run over it. */
export function createOnlineNetworkStatus(isMountedRef: RefObject<boolean>) {
  let onlineSessionActive = false;
  /** No word has come since the network failed. */
  let networkErrorPending = false;
  let networkLossSeen = false;

  const forget = () => {
    networkErrorPending = false;
    networkLossSeen = false;
  };

  const show = (id: string, text: string) => {
    if (!isMountedRef.current) return;
    toast(text, {
      id,
      duration: TOAST_MS,
      icon: <MavuIcon name="no-wifi" size={20} className="text-icon-invert-strong" />,
      className: "max-w-[320px]",
    });
  };
  const showInterrupted = () => show(INTERRUPTED, t`Offline: download model to keep transcribing`);

  const claimAsInterruption = () => {
    if (!onlineSessionActive) return false;
    forget();
    showInterrupted();
    return true;
  };

  return {
    markStarted(setup: RecognitionSetup) {
      onlineSessionActive = !setup.onDevice;
      // Network errors of an earlier session don't count for this one.
      forget();
    },
    handleNetworkError() {
      if (!onlineSessionActive) return false;
      networkErrorPending = true;
      networkLossSeen = true;
      return true;
    },
    handleResult(text: string) {
      if (!networkErrorPending || text === "") return;
      networkErrorPending = false;
      show(DEGRADED, t`No internet connection. Transcription quality may be lower.`);
    },
    handleLanguageNotSupported: claimAsInterruption,
    handleSessionEnd() {
      if (!networkLossSeen) return false;
      const wasSilent = networkErrorPending;
      forget();
      if (wasSilent) showInterrupted();
      return true;
    },
    handleOnlineStartFailure: claimAsInterruption,
    reset() {
      onlineSessionActive = false;
      forget();
      toast.dismiss(DEGRADED);
      toast.dismiss(INTERRUPTED);
    },
  };
}

export type OnlineNetworkStatus = ReturnType<typeof createOnlineNetworkStatus>;

export function useAndroidOnlineRecognitionNetworkStatus({
  isMountedRef,
}: {
  isMountedRef: RefObject<boolean>;
}): OnlineNetworkStatus {
  return useState(() => createOnlineNetworkStatus(isMountedRef))[0];
}
