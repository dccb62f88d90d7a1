/** A code to dial, with the user's service number between its ends where it takes one. */
interface CarrierCommand {
  prefix: string;
  suffix: string;
  useNumber: boolean;
}

export type BaseCallForwardingAction = "enable" | "disable";
type CarrierCommands = Record<BaseCallForwardingAction, CarrierCommand>;

/** What the app knows of a mobile carrier. */
export interface CallForwardingCarrier {
  /** The name that the backend knows it by. */
  name: string;
  /** Two letters in lower case. */
  countryCode: string;
  mccmnc: string[];
  /** "gsm" codes are requests to the network, "cdma" codes are called. */
  flow: "gsm" | "cdma";
  supported: boolean;
  allowsVoip: boolean;
  alias: string[];
  formattedName: string;
  shortFormattedName?: string;
  /** Its place among the carriers offered first. */
  featuredOrder?: number;
  commands: CarrierCommands;
  /** Null where a web page takes its place. */
  customerServiceNumber: string | null;
  customerServiceWebsite: string | null;
}

const DISABLE_GSM: CarrierCommand = { prefix: "#21#", suffix: "", useNumber: false };

const GSM_FORWARDING_COMMANDS: CarrierCommands = {
  enable: { prefix: "*21*", suffix: "#", useNumber: true },
  disable: DISABLE_GSM,
};

const CDMA_FORWARDING_COMMANDS: CarrierCommands = {
  enable: { prefix: "*72", suffix: "", useNumber: true },
  disable: { prefix: "*73", suffix: "", useNumber: false },
};

/** National numbers begin with a zero there. */
export const PELEPHONE_FORWARDING_COMMANDS: CarrierCommands = {
  enable: { prefix: "*21*0", suffix: "#", useNumber: true },
  disable: DISABLE_GSM,
};

export type CarrierDescription = Pick<CallForwardingCarrier, "name" | "countryCode" | "formattedName"> &
  Partial<Omit<CallForwardingCarrier, "supported" | "allowsVoip">>;

export function createCarrier({
  flow = "gsm",
  mccmnc = [],
  alias = [],
  commands = flow === "cdma" ? CDMA_FORWARDING_COMMANDS : GSM_FORWARDING_COMMANDS,
  customerServiceNumber,
  customerServiceWebsite,
  ...description
}: CarrierDescription): CallForwardingCarrier {
  return {
    ...description,
    flow,
    mccmnc: [...mccmnc],
    alias: [...alias],
    supported: true,
    allowsVoip: false,
    commands,
    customerServiceNumber: customerServiceWebsite ? null : (customerServiceNumber ?? ""),
    customerServiceWebsite: customerServiceWebsite || null,
  };
}
