import { useLocalSearchParams } from "expo-router";
import { useRecentCalls } from "#/src/api/queries/calls";
import { useServiceProviders } from "#/src/api/queries/service-providers";
import { useTheme } from "#/src/design-system/theme";
import { CallKind, startCall } from "#/src/features/calls";
import { useQuarterHour } from "#/src/foundation/times/passing-time";
import { useContactCallHistory } from "../call-history/use-contact-call-history";
import { getFirstRouteParamValue } from "../contact-details-utils";
import { copyPhoneNumber } from "../copy-phone-number";
import { useEditContactHeader } from "../details/use-edit-contact-header";
import { resolveServiceProvider } from "../service-provider-directory";
import { computeOpenStatus } from "./opening-hours";
import { buildServiceProviderPhoneNumberItems, normalizeServiceProviderLogo } from "./provider-facts";

export function useServiceProviderDetailsController() {
  const params = useLocalSearchParams();
  const routePhoneNumber = getFirstRouteParamValue(params.phoneNumber);
  const serviceProviderId = getFirstRouteParamValue(params.serviceProviderId) ?? "";
  const { data: recentCalls = [] } = useRecentCalls();
  const { data: providers } = useServiceProviders();
  const { background } = useTheme().tokens.colors;

  const provider = resolveServiceProvider(providers, { phoneNumber: routePhoneNumber, serviceProviderId });
  const renderedProvider = provider
    ? normalizeServiceProviderLogo(provider)
    : { id: serviceProviderId, name: serviceProviderId, categories: [], phone_numbers: [] };
  const displayName = renderedProvider.name || serviceProviderId;
  const openStatus = computeOpenStatus(renderedProvider, new Date(useQuarterHour()));
  const logoColor = provider?.logo_background_color?.trim();

  const phoneNumberItems = buildServiceProviderPhoneNumberItems({
    fallbackPhoneNumber: routePhoneNumber,
    recentCalls,
    serviceProvider: renderedProvider,
  });
  const phoneNumber = routePhoneNumber ?? phoneNumberItems[0]?.rawNumber;
  const history = useContactCallHistory({
    displayName,
    phoneNumber,
    phoneNumbers: phoneNumberItems.map(({ rawNumber }) => rawNumber),
    recentCalls,
  });
  useEditContactHeader({ phoneNumber });

  return {
    ...history,
    renderedProvider,
    displayName,
    visibleOpenStatus: openStatus === "Closed" ? undefined : openStatus,
    providerAvatarStyle: {
      backgroundColor:
        logoColor && logoColor.toLowerCase() !== "none" ? logoColor : background.beige.strongest,
    },
    phoneNumberItems,
    onCallPress: (number: string) => void startCall(CallKind.Relay, number, "service-provider-detail"),
    onCopyPress: (number: string) => void copyPhoneNumber(number),
  };
}
