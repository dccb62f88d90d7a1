import type { Subscription } from "../subscription";

/** What the phone tells about one SIM subscription. */
export interface DeviceCarrierInfo {
  carrierName: string | null;
  /** Two letters in lower case. */
  isoCountryCode: string | null;
  mobileCountryCode: string | null;
  mobileNetworkCode: string | null;
  /** "ready" means a usable SIM. */
  simState: string;
  phoneType: string;
  slotIndex: number | null;
  isEmbedded: boolean | null;
}

export interface MobileCarrierModule {
  /** The default subscription; may throw. */
  getCarrierInfo(): DeviceCarrierInfo;
  getAllSubscriptions(): DeviceCarrierInfo[];
  /** Only where reading a SIM takes time: calls the listener after each reading, also the first. */
  onReading?(listener: () => void): Subscription;
}
