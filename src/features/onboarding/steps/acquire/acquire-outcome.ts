/*
 * Turns a failed attempt to get a number into the event that the flow continues with.
 */
import { isApiError } from "#/src/api/errors";

interface AcquireNumberRefusal {
  type: "RESULT.error" | "RESULT.vpn" | "RESULT.voip" | "RESULT.waitlistEligible";
}

/** The event that tells the flow how an attempt to get a number has ended. */
export type AcquireNumberOutcome =
  { type: "ACQUIRE.complete"; assignedNumber?: string } | AcquireNumberRefusal;

/**
 * Several codes lead to one event, since the flow tells only these kinds of refusal apart.
 */
const EVENTS_BY_CODE = new Map<string, AcquireNumberRefusal["type"]>([
  ["acquire_number_proxy_used_error", "RESULT.vpn"],
  ["proxy_usage_not_allowed_error", "RESULT.vpn"],
  ["acquire_number_not_allowed_country_error", "RESULT.waitlistEligible"],
  ["not_allowed_country_error", "RESULT.waitlistEligible"],
  ["acquire_number_invalid_phone_error", "RESULT.voip"],
  ["acquire_number_voip_phone_error", "RESULT.voip"],
  ["voip_phone_error", "RESULT.voip"],
  ["invalid_regular_phone_error", "RESULT.voip"],
]);

/**
 * Errors from outside the API give false and unknown codes undefined, so both end as
 * `RESULT.error`.
 */
export const mapAcquireNumberErrorToEvent = (error: unknown): AcquireNumberRefusal => ({
  type: (isApiError(error) && EVENTS_BY_CODE.get(error.code)) || "RESULT.error",
});
