import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams } from "expo-router";
import { useRecentCalls } from "#/src/api/queries/calls";
import { hasFailedToLoad } from "#/src/api/queries/reading";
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
  const history = useRecentCalls();
  const { data: providers } = useServiceProviders();

  // A company's calls are shown together, whichever of its numbers was used.
  const numbers = getServiceProviderCallHistoryPhoneNumbers({
    fallbackPhoneNumber: phoneNumber,
    serviceProvider: resolveServiceProvider(providers, { phoneNumber }),
  });
  const calls = getRecentCallsForPhoneNumbers(history.data ?? [], numbers);
  const { transcripts, onTranscriptPress } = useTranscripts(calls, {
    phoneNumber,
    failureMessage: "call history transcript lookup failed",
  });
  return {
    isLoaded: history.data !== undefined,
    hasFailed: hasFailedToLoad(history),
    isRetrying: history.isFetching,
    retry: () => void history.refetch(),
    calls: buildContactCallHistoryCalls(calls, transcripts),
    onTranscriptPress,
    title: getFirstRouteParamValue(params.title) || formatContactPhoneNumber(phoneNumber) || t`Call History`,
  };
}
