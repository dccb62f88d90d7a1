import { useLingui } from "@lingui/react/macro";
import { useNavigation, usePathname } from "expo-router";
import { useLayoutEffect } from "react";
import { CloseButton } from "#/src/design-system/close-button";
import { BackChevron, HeaderBackButton } from "#/src/design-system/header";
import { useCloseFlow } from "#/src/design-system/modal-flow";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { authRoutingActions } from "#/src/services/auth/routing";
import { useDeleteAccountStore } from "./store";

const WITH_WAY_BACK = ["/delete-account/unlink-number", "/delete-account/what-to-expect"];

function KeyboardBack() {
  const { t } = useLingui();
  return (
    <BackChevron
      onPress={dismissKeyboard}
      accessibilityLabel={t`Back`}
      testID="delete-account-feedback-keyboard-back"
    />
  );
}

/** The one header of all steps: the way back, where there is one, and the way out. */
export function DeleteAccountHeader() {
  const navigation = useNavigation();
  const path = usePathname();
  const close = useCloseFlow(navigation);
  const isWriting = useDeleteAccountStore((state) => state.isWriting);

  const Left = WITH_WAY_BACK.some((step) => path.includes(step))
    ? HeaderBackButton
    : isWriting
      ? KeyboardBack
      : undefined;
  // After the deletion there is no screen to go back to: those below belong to the deleted account.
  const leave = path.includes("/delete-account/success") ? authRoutingActions.markUnauthed : close;

  useLayoutEffect(() => {
    navigation.setOptions({
      headerLeft: () => (Left ? <Left /> : null),
      headerRight: () => <CloseButton variant="grey" onPress={leave} />,
    });
  }, [navigation, Left, leave]);
  return null;
}
