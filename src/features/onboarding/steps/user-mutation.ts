import { useMavuClient } from "#/src/api/client-provider";
import { getUserQueryKey, patchUserMutation, useOptimisticMutation } from "#/src/api/options";
import { createCacheRetry } from "#/src/api/retry";
import type { User } from "#/src/api/types";

/** A registration is worth more attempts than the one retry of other changes. */
const shouldRetryOnboardingUserMutation = createCacheRetry(3);

/** Saves what a step collected; the step itself tells the user of a failure. */
export function useOnboardingUserMutation() {
  const client = useMavuClient();
  return useOptimisticMutation(
    {
      ...patchUserMutation({ client }),
      retry: shouldRetryOnboardingUserMutation,
      // The user waits for the answer: without a network it is a failure, not a later attempt.
      networkMode: "always",
      meta: { silent: true },
      // A settled call would keep its variables, and with them the social security digits.
      gcTime: 0,
    },
    {
      queryKey: getUserQueryKey({ client }),
      mutationKey: ["patchUser"],
      updater: (user: User, { body: { ssn: _kept, ...fields } }) => {
        Object.assign(user, fields);
      },
    },
  );
}
