/*
 * Turns groups of calls into the rows of the recents list. Numbers are compared in their
 * normalized form, both with the demo line and with the keys of the directory lookups. A tag names
 * the caller and keeps the directory out, and the subtitle comes from the first source that
 * applies. The labels arrive already translated, so nothing here depends on React.
 */
import type { RecentCall, RecentCallGroup, User } from "#/src/api/types";
import { getDemoCallNumber } from "#/src/foundation/environment";
import { normalizeComparablePhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { getCallPlace, getCountryNameFromPhoneNumber } from "#/src/services/calls/place";
import type { RecentsRow } from "../list-view/contract";
import type { RECENTS_SUBTITLE_LABELS } from "./labels";

import type { ServiceProviderLookups } from "./service-provider-lookups";

type LineLabels = User["settings"]["phone_number_labels"];
type TagLabels = Readonly<Record<string, string>>;
/**
 * Tied to the keys of RECENTS_SUBTITLE_LABELS, so a label added there has to be passed in here
 * too.
 */
type SubtitleLabels = Readonly<Record<keyof typeof RECENTS_SUBTITLE_LABELS, string>>;

function getTaggedName({ phone_number, phone_tag }: RecentCallGroup, labels: TagLabels): string | undefined {
  if (!phone_tag) return undefined;
  // A tag that has no label is shown as it came.
  const label = labels[phone_tag] ?? phone_tag;
  // Uses || because removing the prefix can leave an empty string, as with "+1", which ?? would
  // keep.
  return phone_tag === "EMERGENCY" ? phone_number.replace(/^\+1/, "") || label : label;
}

/** One row for each group of calls, with the details of its first call. Empty groups are left out. */
export function selectRecents(
  groups: readonly RecentCallGroup[],
  lookups: ServiceProviderLookups,
  lineLabels: LineLabels | undefined,
  tagLabels: TagLabels,
  subtitleLabels: SubtitleLabels,
): RecentsRow[] {
  const demoKey = normalizeComparablePhoneNumber(getDemoCallNumber());

  const toRow = (group: RecentCallGroup, first: RecentCall): RecentsRow => {
    const { phone_number: phoneNumber, phone_tag: phoneTag, calls } = group;
    const key = normalizeComparablePhoneNumber(phoneNumber);
    const isDemo = key === demoKey;
    const isEmergency = phoneTag === "EMERGENCY";
    const spam = calls.some((call) => call.spam);
    const displayName = getTaggedName(group, tagLabels);
    // A function, so that the country is worked out only when a place needs it.
    const getCountryName = () => getCountryNameFromPhoneNumber(phoneNumber, subtitleLabels.unknownCountry);

    const getSubtitle = (): string => {
      if (isDemo) return subtitleLabels.demoCall;
      if (isEmergency) return subtitleLabels.emergencyCall;
      if (spam) return subtitleLabels.spamLikely;
      // An earlier entry without a place doesn't end the search: the first call that has one
      // decides.
      for (const call of calls) {
        const place = getCallPlace(call, getCountryName);
        if (place) return place;
      }
      // A tagged number skips the directory's place and goes straight to its country.
      return (phoneTag ? undefined : lookups.locations.get(key)) ?? getCountryName();
    };

    // id, direction, missedCall and startTime describe the first call, while callSids, count and
    // spam cover the group. preferFallbackSubtitle makes the row's subtitle ignore a contact's
    // label, so that "Spam likely" isn't replaced by "Mobile". Provider fields are added only when
    // no tag gave a name.
    return {
      id: first.call_sid,
      callSids: calls.map(({ call_sid }) => call_sid),
      phoneNumber,
      direction: first.direction,
      missedCall: first.missed_call ?? false,
      spam,
      startTime: first.start_time,
      count: calls.length,
      city: first.other_side_city ?? undefined,
      country: first.other_side_country ?? undefined,
      subtitlePrefix: first.valid_forwarding ? lineLabels?.regular : lineLabels?.quendo,
      fallbackSubtitle: getSubtitle(),
      preferFallbackSubtitle: isDemo || isEmergency || spam,
      phoneTag,
      displayName,
      ...(!displayName && {
        serviceProviderName: lookups.names.get(key),
        serviceProviderLogoUrl: lookups.logoUrls.get(key),
        serviceProviderLogoBackgroundColor: lookups.logoBackgrounds.get(key),
      }),
    };
  };

  // Returning an empty array drops a group without calls, and the check guarantees toRow a first
  // call.
  return groups.flatMap((group) => (group.calls[0] ? [toRow(group, group.calls[0])] : []));
}
