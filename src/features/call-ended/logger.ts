import { getLogger } from "#/src/app-shell/logger";

export const logger = getLogger("call-ended");

/** Enough to tell calls apart, too little to know whom somebody talks to. */
export const lastDigits = (phoneNumber: string): string => phoneNumber.slice(-4);
