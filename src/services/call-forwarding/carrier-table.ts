import { type CarrierDescription, createCarrier, PELEPHONE_FORWARDING_COMMANDS } from "./carrier";

type Row = Omit<CarrierDescription, "countryCode">;

const UNITED_STATES: Row[] = [
  {
    name: "att",
    formattedName: "AT&T",
    alias: ["at&t", "at&t wireless"],
    featuredOrder: 2,
    customerServiceNumber: "(800) 288-2020",
  },
  {
    name: "boost mobile",
    formattedName: "Boost Mobile",
    shortFormattedName: "Boost",
    alias: ["boost"],
    featuredOrder: 5,
    flow: "cdma",
    customerServiceNumber: "(888) 266-7848",
  },
  {
    name: "cc",
    formattedName: "Consumer Cellular",
    alias: ["cc network"],
    customerServiceNumber: "(888) 345-5509",
  },
  {
    name: "cricket",
    formattedName: "Cricket Wireless",
    shortFormattedName: "Cricket",
    featuredOrder: 6,
    flow: "cdma",
    customerServiceNumber: "(800) 274-2538",
  },
  {
    name: "metro",
    formattedName: "Metro by T-Mobile",
    shortFormattedName: "Metro",
    alias: ["metro by tmobile", "metro by t-mobile"],
    featuredOrder: 4,
    flow: "cdma",
    customerServiceNumber: "(888) 863-8768",
  },
  {
    name: "spectrum",
    formattedName: "Spectrum Mobile",
    alias: ["spectrum mobile"],
    flow: "cdma",
    customerServiceNumber: "(833) 224-6603",
  },
  { name: "sprint", formattedName: "Sprint", flow: "cdma", customerServiceNumber: "888-211-4727" },
  { name: "tracfone (TFW)", formattedName: "Tracfone", flow: "cdma", customerServiceNumber: "800-867-7183" },
  { name: "U.S Mobile", formattedName: "U.S Mobile", flow: "cdma", customerServiceNumber: "878-205-0088" },
  {
    name: "U.S Cellular",
    formattedName: "U.S Cellular",
    flow: "cdma",
    customerServiceNumber: "800-766-9811",
  },
  {
    name: "tmobile",
    formattedName: "T-Mobile",
    alias: ["t-mobile", "t-mobile usa, inc."],
    featuredOrder: 3,
    customerServiceNumber: "(800) 937-8997",
  },
  {
    name: "mint mobile",
    formattedName: "Mint Mobile",
    alias: ["mint"],
    customerServiceNumber: "(800) 683-7392",
  },
  {
    name: "ultra mobile",
    formattedName: "Ultra Mobile",
    alias: ["ultra mobile"],
    customerServiceNumber: "888-777-0446",
  },
  {
    name: "verizon",
    formattedName: "Verizon",
    alias: ["verizon wireless"],
    featuredOrder: 1,
    flow: "cdma",
    customerServiceNumber: "(877) 596-7577",
  },
  {
    name: "visible",
    formattedName: "Visible",
    flow: "cdma",
    customerServiceWebsite: "https://www.visible.com/help",
  },
  { name: "xfinity", formattedName: "Xfinity Mobile", flow: "cdma", customerServiceNumber: "(800) 934-6489" },
  {
    name: "straight talk",
    formattedName: "Straight Talk",
    flow: "cdma",
    customerServiceNumber: "(877) 430-2355",
  },
  {
    name: "google fi",
    formattedName: "Google Fi",
    alias: ["fi"],
    customerServiceWebsite: "https://support.google.com/fi",
  },
];

const CANADA: Row[] = [
  {
    name: "freedom mobile",
    formattedName: "Freedom Mobile",
    shortFormattedName: "Freedom",
    featuredOrder: 4,
    flow: "cdma",
    customerServiceNumber: "611",
  },
  {
    name: "rogers",
    formattedName: "Rogers",
    featuredOrder: 3,
    flow: "cdma",
    customerServiceNumber: "(888) 764-3771",
  },
  {
    name: "telus",
    formattedName: "Telus",
    featuredOrder: 1,
    flow: "cdma",
    customerServiceNumber: "(866) 558-2273",
  },
  { name: "videotron", formattedName: "Videotron", flow: "cdma", customerServiceNumber: "(514) 380-7000" },
  {
    name: "mts",
    formattedName: "MTS",
    alias: ["bell mts"],
    flow: "cdma",
    customerServiceNumber: "(952) 937-4000",
  },
  { name: "eastlink", formattedName: "Eastlink", flow: "cdma", customerServiceNumber: "(888) 345-1111" },
  { name: "sasktel", formattedName: "SaskTel", flow: "cdma", customerServiceNumber: "(306) 543-1696" },
  {
    name: "public mobile",
    formattedName: "Public Mobile",
    flow: "cdma",
    customerServiceNumber: "(778) 378-9549",
  },
  {
    name: "chatr",
    formattedName: "Chatr",
    alias: ["chatr wireless", "chatr mobile"],
    flow: "cdma",
    customerServiceNumber: "(800) 485-9745",
  },
  {
    name: "Virgin",
    formattedName: "Virgin",
    alias: ["virgin plus"],
    flow: "cdma",
    customerServiceNumber: "(888) 999-2321",
  },
  {
    name: "koodo",
    formattedName: "Koodo",
    featuredOrder: 6,
    flow: "cdma",
    customerServiceNumber: "(647) 788-4337",
  },
  {
    name: "fido",
    formattedName: "Fido",
    featuredOrder: 2,
    flow: "cdma",
    customerServiceNumber: "(888) 481-3436",
  },
  {
    name: "bell mobility",
    formattedName: "Bell Mobility",
    shortFormattedName: "Bell",
    featuredOrder: 5,
    flow: "cdma",
    customerServiceNumber: "(800) 667-0123",
  },
];

const ISRAEL: Row[] = [
  {
    name: "012 mobile",
    formattedName: "012 Mobile",
    featuredOrder: 1,
    customerServiceWebsite: "https://www.012mobile.co.il",
  },
  {
    name: "019",
    formattedName: "019",
    featuredOrder: 2,
    customerServiceWebsite: "https://019mobile.co.il",
  },
  {
    name: "cellcom",
    formattedName: "Cellcom",
    featuredOrder: 3,
    customerServiceWebsite: "https://cellcom.co.il",
  },
  {
    name: "golan t",
    formattedName: "Golan Telecom",
    alias: ["golan telecom"],
    featuredOrder: 4,
    customerServiceWebsite: "https://www.golantelecom.co.il",
  },
  {
    name: "hot mobile",
    formattedName: "Hot Mobile",
    featuredOrder: 5,
    customerServiceWebsite: "https://www.hotmobile.co.il",
  },
  {
    name: "partner",
    formattedName: "Partner",
    alias: ["orange", "orange il", "partner communication Co. Ltd."],
    featuredOrder: 6,
    customerServiceNumber: "(054) 322 8822",
  },
  {
    name: "pelephone",
    formattedName: "Pelephone",
    mccmnc: ["42503", "42412"],
    commands: PELEPHONE_FORWARDING_COMMANDS,
    customerServiceWebsite: "https://www.pelephone.co.il",
  },
  {
    name: "rami levy",
    formattedName: "Rami Levy",
    customerServiceWebsite: "https://mobile.rami-levy.co.il",
  },
  { name: "we", formattedName: "We Mobile", customerServiceWebsite: "https://we-com.co.il" },
];

const inCountry = (countryCode: string, rows: Row[]) =>
  rows.map((row) => createCarrier({ ...row, countryCode }));

/** Every carrier whose codes are known. */
export const CALL_FORWARDING_CARRIERS = [
  ...inCountry("us", UNITED_STATES),
  ...inCountry("ca", CANADA),
  ...inCountry("il", ISRAEL),
];
