import type { RecentCallGroup } from "#/src/api/types";
import { getRecentCallsForPhoneNumbers } from "../contact-details-utils";
import { useDetailsNavigator } from "../use-details-navigator";
import { buildContactCallHistoryCalls } from "./calls";
import { useTranscripts } from "./use-transcripts";

interface ContactCallHistoryOptions {
  displayName?: string;
  phoneNumber?: string;
  /** All numbers of a company; their calls are shown together. */
  phoneNumbers?: readonly string[];
  recentCalls: readonly RecentCallGroup[];
}

/** The calls with a contact or company, for its details screen. */
export function useContactCallHistory({
  displayName,
  phoneNumber,
  phoneNumbers,
  recentCalls,
}: ContactCallHistoryOptions) {
  const { goToCallHistory } = useDetailsNavigator();
  const numbers = phoneNumbers?.length ? phoneNumbers : [phoneNumber ?? ""];
  const calls = getRecentCallsForPhoneNumbers(recentCalls, numbers);
  const { transcripts, onTranscriptPress } = useTranscripts(calls, {
    phoneNumber,
    failureMessage: "contact details transcript lookup failed",
  });
  return {
    historyCalls: buildContactCallHistoryCalls(calls, transcripts),
    onShowAllPress: () => {
      if (phoneNumber) goToCallHistory({ phoneNumber, title: displayName });
    },
    onTranscriptPress,
  };
}
