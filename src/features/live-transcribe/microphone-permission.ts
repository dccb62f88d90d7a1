import { t } from "@lingui/core/macro";
import { useRouter } from "expo-router";
import { useRef } from "react";
import { Alert } from "#/src/design-system/alert";
import { getLogger } from "#/src/foundation/logger";
import { MavuPermissions } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";

const logger = getLogger("live-transcribe");

async function openSettings() {
  try {
    await MavuPermissions.openSettings();
  } catch (error) {
    logger.error("failed to open settings for live transcribe permissions", { error });
  }
}

export function useLiveTranscribePermissions() {
  const router = useRouter();
  const hasAsked = useRef(false);

  const showAlert = () =>
    Alert.alert(t`Microphone Access`, t`Live Transcribe must have microphone permissions to work`, [
      { text: t`Open Settings`, onPress: () => void openSettings() },
      { text: t`Dismiss`, style: "cancel", onPress: () => router.back() },
    ]);

  const request = async (failure: string): Promise<boolean> => {
    try {
      if ((await permissionsActions.request("microphone")) === "granted") return true;
    } catch (error) {
      logger.error(failure, { error });
    }
    showAlert();
    return false;
  };

  return {
    /** Whether recognition may start; explains it where not. */
    preflight: () => request("failed to request microphone permission for live transcribe"),
    /** Asks once, so that the first start is not held up. */
    async maybeAlertOnFocus() {
      if (hasAsked.current) return;
      hasAsked.current = true;
      await request("failed to request microphone permission on live transcribe focus");
    },
  };
}
