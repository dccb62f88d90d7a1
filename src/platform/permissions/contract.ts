/** In the order in which the app lists them. */
export const ALL_PERMISSIONS = [
  "microphone",
  "contacts",
  "notifications",
  "location",
  "att",
  "call_phone",
  "phone_state",
  "bluetooth",
  "speech_recognition",
] as const;
export type PermissionKind = (typeof ALL_PERMISSIONS)[number];

/** "denied" may still be asked for; "blocked" is changed in the system's settings only. */
export type PermissionStatus = "granted" | "limited" | "denied" | "blocked";
export type NativePermissionStatus = PermissionStatus | "unavailable";
export type PermissionRecord = Record<PermissionKind, NativePermissionStatus>;

/** As a whole or in part. */
export const isAllowed = (status: unknown): status is "granted" | "limited" =>
  status === "granted" || status === "limited";

export interface AdvertisingTrackingInfo {
  platform: "android" | "ios";
  advertisingId: string;
  /** "authorized" means that tracking is allowed. */
  trackingStatus: string;
}

export interface DeviceLocation {
  latitude: number;
  longitude: number;
  countryCode?: string;
}

export interface PermissionsModule {
  getLastKnownStatuses(): PermissionRecord | null;
  checkPermission(kind: PermissionKind): Promise<NativePermissionStatus>;
  /** Shows the system's prompt where it still may be shown. */
  requestPermission(kind: PermissionKind): Promise<NativePermissionStatus>;
  checkAllPermissions(): Promise<PermissionRecord>;
  openSettings(): Promise<void>;
  getAdvertisingTrackingInfo(): Promise<AdvertisingTrackingInfo>;
  getCurrentLocation(): Promise<DeviceLocation | null>;
}
