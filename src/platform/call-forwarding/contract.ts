/** What the phone says of a code that it was given: an `error`, whatever its value, means that it failed. */
export type CodeResult = Record<string, unknown>;

/** Tells a request to the network from others, all in words. */
export interface UssdRequestMetadata {
  carrierName: string;
  carrierCountryCode: string;
  action: "enable" | "disable";
  commandPrefix: string;
  commandSuffix: string;
  commandUseNumber: "true" | "false";
}

export interface CallForwardingModule {
  /** Asks the carrier's network, and settles with its answer, or once the user has seen it and is back. */
  sendUssdCode(code: string, metadata?: UssdRequestMetadata): Promise<CodeResult>;
  /** Calls the code, and settles once the call has begun. */
  sendPhoneCallStrict(code: string): Promise<CodeResult>;
  sendPhoneCall(code: string): Promise<CodeResult>;
  /** Writes the code into the phone's dialer, where the user calls it. */
  openDialer(code: string): Promise<CodeResult>;
  openPhonePrompt(code: string): Promise<CodeResult>;
  getCallForwardingIndicator(): Promise<CodeResult>;
}
