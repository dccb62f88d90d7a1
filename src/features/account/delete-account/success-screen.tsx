import { useLingui } from "@lingui/react/macro";
import { useEffect } from "react";
import { ScrollView, View } from "react-native";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { MavuIcon } from "#/src/design-system/icon";
import { useHeldModal } from "#/src/design-system/modal-flow";
import { Text } from "#/src/design-system/text";
import { holdBrowserBack, onHardwareBack } from "#/src/platform/hardware-back";
import { authRoutingActions } from "#/src/services/auth/routing";

/** Going back does the same as the close button: the screens below belong to the deleted account. */
function useOnlyWayOut(): void {
  useHeldModal();
  useEffect(() => {
    const hold = holdBrowserBack();
    const key = onHardwareBack(() => {
      authRoutingActions.markUnauthed();
      return true;
    });
    return () => {
      hold.remove();
      key.remove();
    };
  }, []);
}

export function SuccessScreen() {
  const { t } = useLingui();
  useOnlyWayOut();
  return (
    <ScrollView
      alwaysBounceVertical={false}
      contentContainerClassName="grow items-center justify-center gap-4 px-6 pb-16"
    >
      <MavuIcon name="toast-success" size={40} className="text-icon-success-stronger" />
      <View ref={useAccessibilityAutoFocus()} accessible role="heading" className="gap-1">
        <Text variant="title3High" className="text-center text-neutral-strongest">
          {t`Your account has been deleted.`}
        </Text>
        <Text variant="title3High" className="text-center text-neutral-strongest">
          {t`Hope to see you again soon!`}
        </Text>
      </View>
      <Text variant="body2Normal" className="text-center text-neutral-stronger">
        {t`You’ll receive a confirmation email shortly.`}
      </Text>
    </ScrollView>
  );
}
