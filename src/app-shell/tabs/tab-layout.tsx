import { useSegments } from "expo-router";
import { useEffect, useRef } from "react";
import { useVoicemailUnreadCount } from "#/src/api/queries/voicemails";
import {
  LiveTranscribeButtonContainer,
  LiveTranscribeOverlayInsetProvider,
} from "#/src/features/live-transcribe";
import { RebrandPromotionHost } from "#/src/features/promotions";
import { rememberTab } from "#/src/foundation/navigation-memory";
import { useEnsurePostAuthPermissions } from "#/src/services/permissions/post-auth";
import { VerificationSnackbars } from "../verification-snackbars";
import { TabNavigator } from "./tab-navigator";

/** Writes the tab down as the user changes it, not as the app opens on it. */
function useTabPersistence(): void {
  const segments: readonly string[] = useSegments();
  const isMounted = useRef(false);
  useEffect(() => {
    if (isMounted.current) rememberTab(segments);
    isMounted.current = true;
  }, [segments]);
}

export function TabLayout() {
  useTabPersistence();
  useEnsurePostAuthPermissions();
  const unread = useVoicemailUnreadCount();

  return (
    <LiveTranscribeOverlayInsetProvider>
      <TabNavigator badges={{ voicemail: unread > 0 ? String(unread) : undefined }} />
      <RebrandPromotionHost />
      <VerificationSnackbars />
      <LiveTranscribeButtonContainer />
    </LiveTranscribeOverlayInsetProvider>
  );
}
