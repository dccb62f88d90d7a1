import { useFocusEffect } from "expo-router";
import { useCallback, useRef } from "react";
import { requestDeviceSync } from "#/src/services/device/registration";
import { collectTokens } from "#/src/services/notifications/push-tokens";
import { permissionsActions, usePermissionsStore } from ".";

/** Longer than the transition to a screen takes. */
const TRANSITION_MS = 400;

/** Runs `prompt` once while its screen is mounted: in front, and not during a transition. */
function useEnsurePermissionPrompt(prompt: () => Promise<void>): void {
  const started = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (started.current) return;
      const timer = setTimeout(() => {
        started.current = true;
        // The next mount asks again.
        prompt().catch(() => {});
      }, TRANSITION_MS);
      return () => clearTimeout(timer);
    }, [prompt]),
  );
}

export async function requestMicrophonePermission(): Promise<void> {
  if (usePermissionsStore.getState().statuses.microphone === "denied") {
    await permissionsActions.request("microphone");
  }
}

export async function requestNotificationsPermission(): Promise<void> {
  let status = usePermissionsStore.getState().statuses.notifications;
  if (status === "denied") status = await permissionsActions.request("notifications");
  if (status !== "granted") return;
  await collectTokens();
  requestDeviceSync("token_change");
}

async function askForWhatCallsNeed(): Promise<void> {
  await requestMicrophonePermission();
  await requestNotificationsPermission();
}

/** Asks a user who has just reached the tabs for the microphone, then for notifications. */
export const useEnsurePostAuthPermissions = (): void => useEnsurePermissionPrompt(askForWhatCallsNeed);
