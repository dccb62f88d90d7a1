import { t } from "@lingui/core/macro";
import { useState } from "react";
import { refetchUser, useGetUser, useUpdateUser } from "#/src/api/queries/user";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { getRefreshError, getSubmitError, validateChangeEmail } from "./errors";
import { useProfileField } from "./use-profile-field";

export function useEmailChangeController() {
  const { data: recorded } = useGetUser((user) => user.email);
  const { value: email, error, setError, change } = useProfileField(recorded);
  const { mutateAsync: updateUser, isPending } = useUpdateUser();
  const [isRefreshing, setIsRefreshing] = useState(false);
  const isMounted = useIsMounted();
  const handleDismiss = useGoBack();
  const isSubmitting = isPending || isRefreshing;

  return {
    email,
    error,
    isSubmitting,
    isSubmitDisabled: isSubmitting || !email.trim(),
    handleEmailChange: change,
    async handleSubmit(): Promise<void> {
      if (isSubmitting) return;
      const address = email.trim();
      const invalid = validateChangeEmail(address);
      setError(invalid ? { kind: "validation", message: invalid } : undefined);
      if (invalid) return;
      try {
        await updateUser({ body: { email: address } });
      } catch (failure) {
        setError(getSubmitError(failure));
        return;
      }
      setIsRefreshing(true);
      const refreshed = await refetchUser({ throwOnError: true }).then(
        () => true,
        () => false,
      );
      setIsRefreshing(false);
      if (!refreshed) setError(getRefreshError());
      // The sheet may have been swiped away meanwhile.
      else if (isMounted.current) handleDismiss();
    },
    handleDismiss,
    handleContactSupport: () => openSupportNewMessage(t`I need help verifying my email address.`),
  };
}
