/*
 * Builds the routes to call history, contact and service provider details and navigates to them.
 * The current tab is read from the route segments and becomes part of each path, and all
 * navigation goes through open. The loaded providers serve to match a number to a company and to
 * fetch its logo ahead of the screen.
 */
import { type Href, type RoutePath, useRouter, useSegments } from "expo-router";
import { useServiceProviders } from "#/src/api/queries/service-providers";
import { prefetchServiceProviderLogo, resolveServiceProvider } from "./service-provider-directory";

/** The tabs that have details screens of their own. */
const DETAILS_TABS = ["contacts", "recents", "settings", "voicemail"] as const;
type DetailsTab = (typeof DETAILS_TABS)[number];

type DetailsScreen =
  "call-history/[phoneNumber]" | "contact/[phoneNumber]" | "service-provider/[serviceProviderId]";

interface CallHistoryTarget {
  phoneNumber: string;
  title?: string;
}

/**
 * Narrows a plain route segment to DetailsTab, which lets find below return a typed tab.
 */
const isDetailsTab = (segment: string): segment is DetailsTab =>
  DETAILS_TABS.some((candidate) => candidate === segment);

/** Opens details inside the tab the user is in, so that going back returns there. */
export function useDetailsNavigator() {
  const router = useRouter();
  const segments: readonly string[] = useSegments();
  const { data: providers } = useServiceProviders();
  // Segments such as (app), (tabs), contacts give "contacts". Where none of the four tabs is in
  // the route, details open under recents.
  const tab = segments.find(isDetailsTab) ?? "recents";

  const open = (screen: DetailsScreen, params: Record<string, string | undefined>) => {
    // Leaves out undefined and empty values, so a missing title or contact id does not become a
    // route parameter.
    const given = Object.entries(params).filter(([, value]) => value);
    // The bracketed part stays in the pathname and is filled from params: in contacts, a contact
    // opens /(app)/(tabs)/contacts/(details)/contact/[phoneNumber].
    const pathname: RoutePath = `/(app)/(tabs)/${tab}/(details)/${screen}`;
    router.navigate({ pathname, params: Object.fromEntries(given) } as Href);
  };

  const openServiceProvider = (serviceProviderId: string, phoneNumber?: string) =>
    open("service-provider/[serviceProviderId]", { serviceProviderId, phoneNumber });

  return {
    tab,

    goToCallHistory(target: string | CallHistoryTarget, title?: string): void {
      // The second argument counts only when the target is a plain number; a target object brings
      // its own title.
      const { phoneNumber, title: name } =
        typeof target === "string" ? { phoneNumber: target, title } : target;
      open("call-history/[phoneNumber]", { phoneNumber, title: name });
    },

    /** Opens the company that has the number, or the contact if there is no such company or a contact id is given. */
    pushToDetail({ phoneNumber, contactId }: { phoneNumber: string; contactId?: string }): void {
      // A given contact id skips the company lookup, so a chosen contact opens as that contact
      // even if a company has the same number.
      const provider = contactId ? undefined : resolveServiceProvider(providers, { phoneNumber });
      if (provider?.id) {
        prefetchServiceProviderLogo(provider);
        openServiceProvider(provider.id, phoneNumber);
      } else {
        open("contact/[phoneNumber]", { phoneNumber, contactId });
      }
    },

    pushToServiceProvider({
      serviceProviderId,
      phoneNumber,
    }: {
      serviceProviderId: string;
      phoneNumber?: string;
    }): void {
      const provider = providers?.find(({ id }) => id === serviceProviderId);
      // Only the logo needs the loaded provider. The screen opens by id even when the list has not
      // arrived or lacks that id.
      if (provider) prefetchServiceProviderLogo(provider);
      openServiceProvider(serviceProviderId, phoneNumber);
    },

    // Warms up the logo without navigating, and does nothing when no company matches the number.
    prefetchServiceProviderLogoForPhoneNumber(phoneNumber: string): void {
      const provider = resolveServiceProvider(providers, { phoneNumber });
      if (provider) prefetchServiceProviderLogo(provider);
    },
  };
}
