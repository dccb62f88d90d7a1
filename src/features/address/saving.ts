import { useQueryClient } from "@tanstack/react-query";
import { getClient, getQueryClient } from "#/src/api/app-client";
import {
  emergencyAddressUpsertMutation,
  getAddressOptions,
  getAddressQueryKey,
  getUserQueryKey,
  patchUserLocationMutation,
  useOptimisticMutation,
} from "#/src/api/options";
import { useMavuClient } from "#/src/api/query-client";
import type { EmergencyAddressBody, User, UserAddress } from "#/src/api/types";
import type { CompleteAddress } from "./lookup/candidate";

export const toEmergencyAddressBody = (address: CompleteAddress, apt = ""): EmergencyAddressBody => ({
  formatted_address: address.formatted,
  apt: apt.trim(),
  city: address.city,
  country: address.country,
  zip_code: address.zip,
  region: "",
  state: address.state,
  street_name: address.streetName,
  street_number: address.streetNumber,
  latitude: address.latitude,
  longitude: address.longitude,
});

const toStoredAddress = ({
  region: _unused,
  street_number: house_number,
  city = "",
  ...fields
}: EmergencyAddressBody): UserAddress => ({ ...fields, city, house_number });

function useAddressKeys() {
  const client = useMavuClient();
  const address = getAddressQueryKey({ client });
  const user = getUserQueryKey({ client });
  return { client, address, user, both: [address, user] };
}

interface UpdateOptions {
  /** The caller tells the user of a failure. */
  silent?: boolean;
}

/** Saves the registered address, which is sent with every 911 call unless the user chooses another one there. */
export function useUpdateEmergencyAddress({ silent = false }: UpdateOptions = {}) {
  const queryClient = useQueryClient();
  const keys = useAddressKeys();
  const mutation = emergencyAddressUpsertMutation({ client: keys.client });
  return useOptimisticMutation(
    {
      ...mutation,
      // The user waits for the answer: without a network it is a failure, not a later attempt.
      networkMode: "always",
      meta: { silent },
      onSuccess: (_answer, { body }) => {
        queryClient.setQueryData(
          keys.user,
          (user: User | undefined) => user && { ...user, address: toStoredAddress(body) },
        );
      },
    },
    {
      queryKey: keys.address,
      mutationKey: ["emergencyAddressUpsert"],
      invalidates: keys.both,
      updater: (stored: UserAddress, { body }) => void Object.assign(stored, toStoredAddress(body)),
    },
  );
}

/** Reports where the user is, for the 911 call that follows. */
export function useUpdateUserLocation() {
  const keys = useAddressKeys();
  return useOptimisticMutation(
    // An emergency call waits for the answer, and the caller of this hook tries again itself.
    { ...patchUserLocationMutation({ client: keys.client }), networkMode: "always", retry: false },
    {
      queryKey: keys.address,
      mutationKey: ["patchUserLocation"],
      invalidates: keys.both,
      updater: (stored: UserAddress, { body: { latitude, longitude } }) =>
        void Object.assign(stored, { latitude, longitude }),
    },
  );
}

export async function refetchAddress(): Promise<void> {
  const { queryKey } = getAddressOptions({ client: getClient() });
  await getQueryClient().refetchQueries({ queryKey, exact: true });
}
