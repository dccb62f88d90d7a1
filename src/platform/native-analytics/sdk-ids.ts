/** Only the SDKs themselves give ids to an installation; without them it has none. */
export const SDK_IDS = {
  appsFlyerUid: "",
  firebaseAppInstanceId: "",
  firebaseSessionId: null as string | null,
};
