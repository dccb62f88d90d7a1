import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams } from "expo-router";
import { useRecentCalls } from "#/src/api/queries/calls";
import { useServiceProviders } from "#/src/api/queries/service-providers";
import {
  formatContactPhoneNumber,
  getFirstRouteParamValue,
  getRecentCallsForPhoneNumbers,
} from "../contact-details-utils";
import {
  getServiceProviderCallHistoryPhoneNumbers,
  resolveServiceProvider,
} from "../service-provider-directory";
import { buildContactCallHistoryCalls } from "./calls";
import { useTranscripts } from "./use-transcripts";

export function useCallHistoryController() {
  const { t } = useLingui();
  const params = useLocalSearchParams();
  const phoneNumber = getFirstRouteParamValue(params.phoneNumber);
  const { data: recentCalls = [] } = useRecentCalls();
  const { data: providers } = useServiceProviders();

  // A company's calls are shown together, whichever of its numbers they went to.
  const numbers = getServiceProviderCallHistoryPhoneNumbers({
    fallbackPhoneNumber: phoneNumber,
    serviceProvider: resolveServiceProvider(providers, { phoneNumber }),
  });
  const calls = getRecentCallsForPhoneNumbers(recentCalls, numbers);
  const { transcripts, onTranscriptPress } = useTranscripts(calls, {
    phoneNumber,
    failureMessage: "call history transcript lookup failed",
  });
  return {
    calls: buildContactCallHistoryCalls(calls, transcripts),
    onTranscriptPress,
    title: getFirstRouteParamValue(params.title) || formatContactPhoneNumber(phoneNumber) || t`Call History`,
  };
}
