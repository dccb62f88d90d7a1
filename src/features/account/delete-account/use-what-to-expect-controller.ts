import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { useRef, useState } from "react";
import { useShallow } from "zustand/react/shallow";
import { useDeleteUser } from "#/src/api/queries/user";
import { useCloseFlowFromScreen } from "#/src/design-system/modal-flow";
import { useHeldBrowserBack, useHeldScreen } from "#/src/design-system/use-held-screen";
import { useDebugOverrides } from "#/src/foundation/debug";
import { DELETE_ACCOUNT_DEBUG_PANEL_ID } from "./debug-panel";
import { feedbackOptions } from "./feedback-options";
import { useDeleteAccountStore } from "./store";
import { useLeaveDeletedAccount } from "./use-leave-deleted-account";

export function useWhatToExpectController() {
  const { i18n } = useLingui();
  const router = useRouter();
  const { fakeDeleteAccount } = useDebugOverrides(DELETE_ACCOUNT_DEBUG_PANEL_ID);
  const { feedback, other } = useDeleteAccountStore(
    useShallow(({ feedback, other }) => ({ feedback, other })),
  );
  const { mutateAsync: deleteUser } = useDeleteUser();
  const leaveDeletedAccount = useLeaveDeletedAccount();
  const onCancel = useCloseFlowFromScreen();
  const [deleting, setDeleting] = useState(false);
  const isDeleted = useRef(false);

  useHeldScreen(deleting, () => isDeleted.current);
  useHeldBrowserBack(deleting);

  const deleteAccount = async () => {
    if (fakeDeleteAccount === true) {
      await leaveDeletedAccount({ preserveStatus: true }, { isGone: false });
      return;
    }
    const title = feedbackOptions.find(({ value }) => value === feedback)?.title;
    await deleteUser({ body: { feedback: title ? i18n._(title) : feedback, other_feedback: other.trim() } });
    await leaveDeletedAccount({ preserveStatus: true, skipDeviceSignOut: true }, { isGone: true });
  };

  return {
    deleting,
    async onConfirmDelete(): Promise<void> {
      if (deleting) return;
      setDeleting(true);
      try {
        await deleteAccount();
      } catch {
        setDeleting(false);
        return;
      }
      isDeleted.current = true;
      router.replace("/delete-account/success");
    },
    onCancel: () => {
      if (!deleting) onCancel();
    },
  };
}
