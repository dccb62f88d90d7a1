import { t } from "@lingui/core/macro";
import { Alert } from "#/src/design-system/alert";
import { type ToastId, toast } from "#/src/design-system/toast";
import { MavuPermissions } from "#/src/platform/permissions";

interface CarrierCodeFailure {
  title: string;
  /** What to do where nothing better is known. */
  description: string;
  id?: ToastId;
}

/** Tells the user that a carrier's code wasn't called. Where the app may not call, offers the phone's settings. */
export async function showCarrierCodeFailure({ title, ...notice }: CarrierCodeFailure): Promise<void> {
  const permission = await MavuPermissions.checkPermission("call_phone").catch(() => "granted");
  if (permission === "granted") {
    toast.error(title, notice);
    return;
  }
  Alert.alert(title, t`Allow phone calls for Mavu in your phone’s settings.`, [
    { text: t`Cancel`, style: "cancel" },
    { text: t`Open Settings`, onPress: () => void MavuPermissions.openSettings() },
  ]);
}
