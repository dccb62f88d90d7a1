interface EmergencyNumbers {
  callingCode: string;
  numbers: readonly string[];
}

const EMERGENCY_NUMBERS: Partial<Record<string, EmergencyNumbers>> = {
  US: { callingCode: "1", numbers: ["911", "933"] },
  PR: { callingCode: "1", numbers: ["911", "933"] },
  CA: { callingCode: "1", numbers: ["911", "933"] },
  IL: { callingCode: "972", numbers: ["100", "101", "102"] },
  GB: { callingCode: "44", numbers: ["999", "112"] },
  JP: { callingCode: "81", numbers: ["110", "119"] },
};

/** Whether this is an emergency number in the user's country. The user's own calling code may be unknown. */
export function isEmergencyNumber(number: string, countryCode: string, callingCode?: string | null): boolean {
  const country = EMERGENCY_NUMBERS[countryCode.trim().toUpperCase()];
  if (!country) return false;
  const prefix = `+${(callingCode || country.callingCode).replace(/^\+/, "")}`;
  const dialed = number.trim();
  return country.numbers.includes(dialed.startsWith(prefix) ? dialed.slice(prefix.length) : dialed);
}

/** On these screens the user knows which address is sent with a 911 call. From any other, it is asked for first. */
export const EmergencyOrigin = {
  EmergencyLocation: "emergency-location-drawer",
  CallEnded: "call-ended",
} as const;

export const isEmergencyOrigin = (originScreen: string | undefined): boolean =>
  Object.values<string | undefined>(EmergencyOrigin).includes(originScreen);
