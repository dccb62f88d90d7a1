import { useRouter } from "expo-router";
import { getLogger } from "#/src/foundation/logger";
import { isAllowed, type PermissionStatus, usePermission } from "#/src/services/permissions";

type ContactsStatus = PermissionStatus | "unavailable";

const SETTINGS = "/settings/live-transcribe";

export const isLiveTranscribeActivated = ({
  contactsPermissionStatus,
}: {
  contactsPermissionStatus: ContactsStatus;
}): boolean => isAllowed(contactsPermissionStatus);

export function useLiveTranscribeActivation() {
  const contactsPermission = usePermission("contacts");
  return {
    contactsPermission,
    isActivated: isLiveTranscribeActivated({ contactsPermissionStatus: contactsPermission.status }),
  };
}

/** For the row in the settings, and the sheet that it opens while live transcribe may not run. */
export function useLiveTranscribeActivationController() {
  const router = useRouter();
  const { contactsPermission, isActivated } = useLiveTranscribeActivation();

  const openSystemSettings = async () => {
    router.back();
    try {
      await contactsPermission.openSettings();
    } catch (error) {
      getLogger("live-transcribe").error("failed to open settings for live transcribe activation", { error });
    }
  };

  return {
    isLiveTranscribeActivated: isActivated,
    handleSettingsRowPress: () =>
      router.navigate(isActivated ? SETTINGS : "/settings/live-transcribe-activation"),
    handleDismissActivationRoute: () => router.back(),
    async handleAllowAccessPress() {
      const status = contactsPermission.canRequest
        ? await contactsPermission.request()
        : contactsPermission.status;
      if (isAllowed(status)) router.replace(SETTINGS);
      else await openSystemSettings();
    },
  };
}
