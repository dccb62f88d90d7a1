import { useMutation } from "@tanstack/react-query";
import { useMavuClient } from "#/src/api/client-provider";
import { getUserOptions, patchUserMobileCarrierMutation } from "#/src/api/options";
import type { CarrierInfo, User } from "#/src/api/types";
import { isUserCarrierInfo } from "./carrier-options";

/** The carrier as the backend will answer it, without the facts that only the backend knows. */
const toChosenCarrier = (name: string): CarrierInfo => ({
  id: name,
  allows_voip: false,
  display_name: name,
  mobile_country_code: "",
  mobile_network_code: "",
  type: "",
  source: "user",
});

/** Tells the backend which carrier the user chose, so that the next change of the forwarding begins with it. */
export function useUpdateUserMobileCarrier() {
  const client = useMavuClient();
  const { queryKey } = getUserOptions({ client });
  return useMutation({
    ...patchUserMobileCarrierMutation({ client }),
    mutationKey: ["carriers", "user"],
    onSuccess: (_answer, { body: { carrier_display_name: name } }, _result, { client: queryClient }) => {
      if (name) {
        queryClient.setQueryData<User>(
          queryKey,
          (user) =>
            user && {
              ...user,
              carriers_info: [
                toChosenCarrier(name),
                ...(user.carriers_info ?? []).filter((carrier) => !isUserCarrierInfo(carrier)),
              ],
            },
        );
      }
      return queryClient.invalidateQueries({ queryKey });
    },
  });
}
