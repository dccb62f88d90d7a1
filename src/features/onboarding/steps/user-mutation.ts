import { useMavuClient } from "#/src/api/client-provider";
import { getUserQueryKey, patchUserMutation, useOptimisticMutation } from "#/src/api/options";
import { createCacheRetry } from "#/src/api/retry";
import type { User } from "#/src/api/types";

/** Other changes are retried once. Here a failure would interrupt the registration. */
const shouldRetryOnboardingUserMutation = createCacheRetry(3);

/** Saves the answers of a step. Only the step itself reports a failure. */
export function useOnboardingUserMutation() {
  const client = useMavuClient();
  return useOptimisticMutation(
    {
      ...patchUserMutation({ client }),
      retry: shouldRetryOnboardingUserMutation,
      // Without a network it fails at once, since the user waits for the answer.
      networkMode: "always",
      meta: { silent: true },
      // Forgets the request as soon as it has ended, since it may contain digits of the SSN.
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
