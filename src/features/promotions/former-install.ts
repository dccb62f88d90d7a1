import { getLegacySegmentAppInfo } from "#/src/analytics/storage";
import { openKeyValue } from "#/src/platform/key-value";
import { hasLegacyAuthStoreData } from "#/src/services/auth/legacy-store";

const HAS_SEEN_QUENDO_IS_NOW_MAVU_MODAL_KEY = "hasSeenQuendoIsNowMavuModal";

/** What the app kept under its former name; nothing here is ever written. */
const former = openKeyValue("mmkv.default");
/** Belongs to the phone: it outlives a sign-out. */
const promotions = openKeyValue("mavu.promotions");

function hasLegacyNavigationState(): boolean {
  const keys = former.getAllKeys();
  return ["NAVIGATION_STATE", "NAVIGATION_STATE_APP_VERSION"].some((key) => keys.includes(key));
}

const hasQuendoInstallSignal = async (): Promise<boolean> =>
  hasLegacyNavigationState() || getLegacySegmentAppInfo() !== null || (await hasLegacyAuthStoreData());

const hasSeenQuendoIsNowMavuModal = (): boolean =>
  promotions.getString(HAS_SEEN_QUENDO_IS_NOW_MAVU_MODAL_KEY) === "true";

export const markQuendoIsNowMavuModalSeen = (): void =>
  promotions.set(HAS_SEEN_QUENDO_IS_NOW_MAVU_MODAL_KEY, "true");

/** True for users of the app under its former name, until they have closed the dialog about the new one. */
export const shouldShowQuendoIsNowMavuModal = async (): Promise<boolean> =>
  !hasSeenQuendoIsNowMavuModal() && (await hasQuendoInstallSignal());
