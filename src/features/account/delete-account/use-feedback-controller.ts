import { useRouter } from "expo-router";
import { useEffect } from "react";
import { useShallow } from "zustand/react/shallow";
import { onKeyboardDidHide } from "#/src/platform/keyboard";
import { useDeleteAccountActions, useDeleteAccountStore } from "./store";

const MIN_OTHER_LENGTH = 3;

export function useFeedbackController() {
  const router = useRouter();
  const { setFeedback, setOther, setWriting } = useDeleteAccountActions();
  const { feedback, other, callForwardingEnabled } = useDeleteAccountStore(
    useShallow(({ feedback, other, callForwardingEnabled }) => ({ feedback, other, callForwardingEnabled })),
  );

  useEffect(() => {
    const subscription = onKeyboardDidHide(() => setWriting(false));
    return () => subscription.remove();
  }, [setWriting]);

  return {
    feedback,
    other,
    callForwardingEnabled,
    continueDisabled: !feedback || (feedback === "other" && other.trim().length < MIN_OTHER_LENGTH),
    onSelectFeedback: setFeedback,
    onChangeOther: setOther,
    onOtherFocus: () => setWriting(true),
    onOtherBlur: () => setWriting(false),
    onContinue: () =>
      router.navigate(
        callForwardingEnabled ? "/delete-account/unlink-number" : "/delete-account/what-to-expect",
      ),
  };
}
