import { t } from "@lingui/core/macro";
import { useSettings } from "#/src/api/queries/settings";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { MavuContactsModule } from "#/src/platform/contacts";

export interface ReachablePhoneNumber {
  kind: "personal" | "mavu";
  formattedPhoneNumber: string;
}

function toNational(number: string | undefined, countryCode: string): string {
  if (!number) return t`Unknown phone`;
  try {
    return MavuContactsModule.formatNational(number, countryCode) || number;
  } catch {
    return number;
  }
}

/** The user's own mobile number counts while its calls are forwarded to the service; the service's number always. */
export function useReachablePhoneNumbers(): readonly [ReachablePhoneNumber, ...ReachablePhoneNumber[]] {
  const user = useGetUser(({ personal_number, quendo_number }) => ({ personal_number, quendo_number })).data;
  const isForwarded = useSettings((settings) => settings.call_forwarding_enabled).data === true;
  const countryCode = useUserCountryCode();

  const mavu = { kind: "mavu", formattedPhoneNumber: toNational(user?.quendo_number, countryCode) } as const;
  if (!isForwarded || !user?.personal_number) return [mavu];
  return [{ kind: "personal", formattedPhoneNumber: toNational(user.personal_number, countryCode) }, mavu];
}
