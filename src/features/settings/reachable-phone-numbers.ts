import { useSettings } from "#/src/api/queries/settings";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { displayPhoneNumber } from "#/src/foundation/phone-numbers/phone-number";

export interface ReachablePhoneNumber {
  kind: "personal" | "mavu";
  formattedPhoneNumber: string;
}

/** The user's own mobile number counts while its calls are forwarded to the service; the service's number always. */
export function useReachablePhoneNumbers(): readonly [ReachablePhoneNumber, ...ReachablePhoneNumber[]] {
  const user = useGetUser(({ personal_number, quendo_number }) => ({ personal_number, quendo_number })).data;
  const isForwarded = useSettings((settings) => settings.call_forwarding_enabled).data === true;
  const countryCode = useUserCountryCode();

  const mavu = {
    kind: "mavu",
    formattedPhoneNumber: displayPhoneNumber(user?.quendo_number, countryCode),
  } as const;
  if (!isForwarded || !user?.personal_number) return [mavu];
  return [
    { kind: "personal", formattedPhoneNumber: displayPhoneNumber(user.personal_number, countryCode) },
    mavu,
  ];
}
