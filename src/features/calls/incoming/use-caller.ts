import { t } from "@lingui/core/macro";
import { useEffect, useState } from "react";
import { useRecentCalls } from "#/src/api/queries/calls";
import { useServiceProviders } from "#/src/api/queries/service-providers";
import { useUserCountryCode } from "#/src/api/queries/user";
import type { ServiceProvider } from "#/src/api/types";
import type { AvatarEntity } from "#/src/design-system/entity-avatar";
import {
  formatForDisplay,
  normalizeComparablePhoneNumber,
} from "#/src/foundation/phone-numbers/phone-number";
import { type ContactDetail, MavuContactsModule } from "#/src/platform/contacts";
import type { IncomingCall } from "#/src/platform/rtc/ringer";
import { getCallPlace, getCountryNameFromPhoneNumber } from "#/src/services/calls/place";

export interface Caller {
  name: string;
  /** Left out if `name` is the number itself. */
  number?: string;
  place?: string;
  entity: AvatarEntity;
}

function useContact(number: string): ContactDetail | null {
  const [contact, setContact] = useState<ContactDetail | null>(null);
  useEffect(() => {
    let isWanted = true;
    MavuContactsModule.lookupByPhone(number)
      .then((match) => match && MavuContactsModule.getContactDetail(match.id))
      .then((found) => isWanted && setContact(found))
      // Without a contact, the number is shown.
      .catch(() => {});
    return () => {
      isWanted = false;
    };
  }, [number]);
  return contact;
}

const hasNumber = (key: string) => (provider: ServiceProvider) =>
  provider.phone_numbers.some(({ number }) => normalizeComparablePhoneNumber(number) === key);

/** The town of an earlier call, else the country of a call from abroad. */
function usePlace(number: string, key: string): string | undefined {
  const homeCountry = useUserCountryCode();
  const { data: groups = [] } = useRecentCalls({ enabled: false });
  const calls = groups.find((group) => normalizeComparablePhoneNumber(group.phone_number) === key)?.calls;
  const getCountryName = () => getCountryNameFromPhoneNumber(number, "");
  for (const call of calls ?? []) {
    const place = getCallPlace(call, getCountryName);
    if (place) return place;
  }
  const region = MavuContactsModule.getRegionCode(number, homeCountry);
  return region && region !== homeCountry ? getCountryName() : undefined;
}

/** Names the caller as a contact, else as a known business, else by the name that the call brings, else by number. */
export function useCaller({ number, displayName }: IncomingCall): Caller {
  const key = normalizeComparablePhoneNumber(number);
  const contact = useContact(number);
  const { data: providers = [] } = useServiceProviders();
  const provider = key && !contact ? providers.find(hasNumber(key)) : undefined;
  const place = usePlace(number, key);

  const shownNumber = key ? formatForDisplay(number) : undefined;
  const knownName = contact?.displayName || provider?.name || displayName;
  return {
    name: knownName || shownNumber || t`Unknown caller`,
    number: knownName ? shownNumber : undefined,
    place,
    entity: contact ?? provider ?? { name: knownName },
  };
}
