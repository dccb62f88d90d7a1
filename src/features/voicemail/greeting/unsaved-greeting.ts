import { t } from "@lingui/core/macro";
import { create } from "zustand";
import { toast } from "#/src/design-system/toast";
import { resetAtSignOut } from "#/src/foundation/storage/sign-out-resets";

const TOAST = "voicemail-greeting";

const useUnsavedGreeting = create<{ text?: string }>()(() => ({}));

/** Says that the greeting wasn't saved, until the user tries again or opens the editor, which then has the text. */
export function keepUnsavedGreeting(text: string, tryAgain: () => void): void {
  useUnsavedGreeting.setState({ text });
  toast.error(t`Couldn't save your greeting.`, {
    id: TOAST,
    duration: Number.POSITIVE_INFINITY,
    action: {
      label: t`Try again`,
      onClick() {
        forgetUnsavedGreeting();
        tryAgain();
      },
    },
  });
}

export const getUnsavedGreeting = (): string | undefined => useUnsavedGreeting.getState().text;

export function forgetUnsavedGreeting(): void {
  useUnsavedGreeting.setState({ text: undefined });
  toast.dismiss(TOAST);
}

// The phone's next user must not save it as their own greeting.
resetAtSignOut("unsaved-greeting", forgetUnsavedGreeting);
