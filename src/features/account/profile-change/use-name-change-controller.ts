import { t } from "@lingui/core/macro";
import { refetchUser, useGetUser, useUpdateUser } from "#/src/api/queries/user";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { getNameChangeSubmitError } from "./errors";
import { validateFullName } from "./full-name";
import { useProfileField } from "./use-profile-field";

export function useNameChangeController() {
  const { data: recorded } = useGetUser((user) => user.name);
  const { value: name, error, setError, change } = useProfileField(recorded);
  const { mutateAsync: updateUser, isPending: isSubmitting } = useUpdateUser();
  const isMounted = useIsMounted();
  const handleDismiss = useGoBack();

  return {
    name,
    error,
    isSubmitting,
    isSubmitDisabled: isSubmitting || !name.trim(),
    handleNameChange: change,
    async handleSubmit(): Promise<void> {
      if (isSubmitting) return;
      const { name: fullName, error: invalid } = validateFullName(name);
      setError(invalid ? { kind: "validation", message: invalid } : undefined);
      if (!fullName) return;
      try {
        await updateUser({ body: { name: fullName } });
      } catch (failure) {
        setError(getNameChangeSubmitError(failure));
        return;
      }
      await refetchUser();
      if (isMounted.current) handleDismiss();
    },
    handleDismiss,
    handleContactSupport: () => openSupportNewMessage(t`I need help validating my full legal name.`),
  };
}
