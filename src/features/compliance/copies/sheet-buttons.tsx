import { Trans } from "@lingui/react/macro";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";

const MAX_FONT_SIZE = 24;

interface SheetButtonsProps {
  submitLabel: string;
  isPending: boolean;
  canSubmit: boolean;
  onSubmit: () => void;
  onCancel: () => void;
  /** The start of both buttons' test ids, before "submit" and "cancel". */
  testID: string;
}

export const SheetButtons = ({
  submitLabel,
  isPending,
  canSubmit,
  onSubmit,
  onCancel,
  testID,
}: SheetButtonsProps) => (
  <View className="gap-3">
    <Button
      size="lg"
      disabled={!canSubmit && !isPending}
      loading={isPending}
      onPress={onSubmit}
      testID={`${testID}submit`}
    >
      <Text variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-center">
        {submitLabel}
      </Text>
    </Button>
    <Button size="lg" variant="neutral" disabled={isPending} onPress={onCancel} testID={`${testID}cancel`}>
      <Text variant="body2High" maxFontSize={MAX_FONT_SIZE}>
        <Trans>Cancel</Trans>
      </Text>
    </Button>
  </View>
);
