import { SAMPLE_CONTACTS } from "#/src/platform/contacts/sample-contacts";
import { SERVICE_PROVIDERS } from "../data/service-providers";
import type { Language } from "./phrases";

/** Who answers at a number. */
export interface Partner {
  kind: "person" | "company" | "emergency" | "guide";
  name: string;
  language: Language;
  /** Today's opening hours in words. */
  hours: string;
  website: string;
}

const DAYS = ["sunday", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"] as const;
const EMERGENCY = ["911", "112", "933", "100", "101", "102"];

const lastDigits = (number: string) => number.replace(/\D/g, "").slice(-10);

function spokenTime(time: string): string {
  const [hour = 0, minute = 0] = time.split(":").map(Number);
  const half = hour < 12 ? "AM" : "PM";
  return `${hour % 12 || 12}${minute ? `:${String(minute).padStart(2, "0")}` : ""} ${half}`;
}

export function hoursInWords(ranges: string[] | undefined): string {
  if (!ranges?.length || ranges[0] === "closed") return "We're closed today, but I can still take your call.";
  if (ranges[0] === "all day") return "We're here around the clock, every day.";
  const spoken = ranges.map((range) => range.split("-").map(spokenTime).join(" to "));
  return `Today we're open from ${spoken.join(", and from ")}.`;
}

export function partnerAt(number: string, now = new Date()): Partner {
  if (EMERGENCY.includes(number))
    return { kind: "emergency", name: number, language: "en", hours: "", website: "" };
  const digits = lastDigits(number);
  const company = SERVICE_PROVIDERS.find(({ phone_numbers }) =>
    phone_numbers.some((each) => lastDigits(each.number) === digits),
  );
  if (company) {
    return {
      kind: company.id === "mavu-support" ? "guide" : "company",
      name: company.name,
      language: "en",
      hours: hoursInWords(company.hours?.[DAYS[now.getDay()] ?? "monday"]),
      website: `${company.id}.example`,
    };
  }
  const friend = SAMPLE_CONTACTS.find(({ phones }) =>
    phones.some(({ value }) => lastDigits(value) === digits),
  );
  return {
    kind: "person",
    name: friend?.firstName || friend?.organizationName || "Sam",
    // Puerto Rico's area codes.
    language: /^(787|939)/.test(digits) ? "es" : "en",
    hours: "",
    website: "",
  };
}
