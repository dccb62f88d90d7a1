import { queryOptions, useQuery } from "@tanstack/react-query";
import { getClient, getQueryClient } from "../app-client";
import type { ApiClient } from "../client";
import { useMavuClient } from "../client-provider";
import { getCmsServiceProviders } from "../operations";
import type { ServiceProvider } from "../types";
import { ENSURED, PERSISTED_WHILE_READ, type QueryReading } from "./reading";

const SERVICE_PROVIDERS_KEY = ["serviceProviders", "v2"] as const;

/** Fills in what an incomplete entry lacks, since its other details are still of use. */
const complete = (provider: Partial<ServiceProvider> & Pick<ServiceProvider, "id">): ServiceProvider => ({
  ...provider,
  name: provider.name ?? "",
  categories: provider.categories ?? [],
  phone_numbers: provider.phone_numbers ?? [],
  ...(provider.links && { links: { ...provider.links, websites: provider.links.websites ?? [] } }),
});

const serviceProvidersOptions = (client: ApiClient) =>
  queryOptions({
    queryKey: SERVICE_PROVIDERS_KEY,
    queryFn: async ({ signal }) =>
      (await getCmsServiceProviders({ client, signal, throwOnError: true })).data.service_providers.map(
        complete,
      ),
    ...PERSISTED_WHILE_READ,
  });

/** The whole directory of businesses and agencies; an empty placeholder until the first answer. */
export function useServiceProviders(
  options?: QueryReading<ServiceProvider[], ServiceProvider[], typeof SERVICE_PROVIDERS_KEY>,
) {
  return useQuery({ ...serviceProvidersOptions(useMavuClient()), placeholderData: [], ...options });
}

/** Asks once more for a directory that couldn't be fetched. */
export function retryServiceProviders(): void {
  void getQueryClient().refetchQueries({
    queryKey: SERVICE_PROVIDERS_KEY,
    predicate: ({ state }) => state.status === "error",
  });
}

/** The provider that lists exactly this number, character for character. */
export async function ensureServiceProvider(phoneNumber: string): Promise<ServiceProvider | undefined> {
  const providers = await getQueryClient().query({
    ...serviceProvidersOptions(getClient()),
    ...ENSURED,
  });
  return providers.find(({ phone_numbers }) => phone_numbers.some(({ number }) => number === phoneNumber));
}
