/** As the SDKs would write them. */
export const SDK_IDS = {
  appsFlyerUid: "1700000000000-1234567890123456789",
  firebaseAppInstanceId: "0123456789abcdef0123456789abcdef",
  firebaseSessionId: String(Math.floor(Date.now() / 1000)),
};
