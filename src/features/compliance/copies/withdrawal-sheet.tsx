import { Trans, useLingui } from "@lingui/react/macro";
import { ActivityIndicator, View } from "react-native";
import { useWithdrawConsent } from "#/src/api/queries/compliance";
import { Button } from "#/src/design-system/button";
import { Icon, MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { toast } from "#/src/design-system/toast";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { ConsentSheet } from "./consent-sheet";
import { useFormOfSheet } from "./use-form-of-sheet";

const MAX_FONT_SIZE = 24;

/** Asks the user to confirm the withdrawal, since without the consent they can't use the service. */
export function ConsentWithdrawalSheetScreen() {
  const { t } = useLingui();
  const goBack = useGoBack();
  const isMounted = useIsMounted();
  const { icon, text } = useTheme().tokens.colors;
  const { form } = useFormOfSheet();
  const { mutation, canWithdraw, withdraw } = useWithdrawConsent();
  const { isPending } = mutation;

  const close = () => {
    if (!isPending) goBack();
  };
  const confirm = () => {
    if (!form || isPending) return;
    withdraw(form, {
      onSuccess() {
        // A browser's Back may have taken the sheet away.
        if (isMounted.current) goBack();
        toast.success(t`We withdrew your consent`);
      },
      onError: () => toast.error(t`Something went wrong`),
    });
  };

  return (
    <ConsentSheet isBusy={isPending} testID="consent-withdrawal">
      <View className="-mb-6 items-end">
        <IconButton
          variant="grey"
          size="md"
          aria-label={t`Close`}
          accessibilityHint={t`Dismisses the consent withdrawal confirmation`}
          disabled={isPending}
          onPress={close}
          testID="consent-withdrawal-sheet-close"
        >
          <Icon name="x" allowFontScaling={false} />
        </IconButton>
      </View>
      <View className="items-center gap-3">
        <MavuIcon name="warning-chat" size={48} color={icon.warning.strong} />
        <Text role="heading" variant="ppmoriTitle2High" className="text-center text-neutral-strongest">
          <Trans>Are you sure?</Trans>
        </Text>
        <Text className="text-center text-neutral-strong">
          <Trans>
            Withdrawing your consent will{" "}
            <Text variant="body2High" className="text-neutral-strong">
              prevent you from using the Mavu app and services
            </Text>{" "}
            beginning immediately.
          </Trans>
        </Text>
      </View>
      <View className="gap-3">
        <Button
          size="lg"
          variant="red"
          disabled={!form || !canWithdraw(form)}
          aria-disabled={isPending || !form || !canWithdraw(form)}
          onPress={confirm}
          className={isPending ? "bg-danger-strong-loading" : undefined}
          testID="consent-withdrawal-confirm"
        >
          {isPending ? (
            <ActivityIndicator
              role="progressbar"
              color={text.ondanger.strong}
              testID="consent-withdrawal-loading"
            />
          ) : null}
          <Text variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-center">
            <Trans>I’m sure, withdraw my consent</Trans>
          </Text>
        </Button>
        <Button
          size="lg"
          variant="neutral"
          disabled={isPending}
          onPress={close}
          testID="consent-withdrawal-cancel"
        >
          <Text variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-center">
            <Trans>I want to continue using Mavu</Trans>
          </Text>
        </Button>
      </View>
    </ConsentSheet>
  );
}
