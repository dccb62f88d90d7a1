import { Trans, useLingui } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { View } from "react-native";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { Button } from "#/src/design-system/button";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { ComplianceSheetHeader } from "#/src/features/compliance";
import { useRenameTranscriptSheetController } from "./use-rename-transcript-sheet-controller";

const MAX_BUTTON_FONT_SIZE = 24;

/** Gives a saved transcript a name of the user's own. */
export function RenameTranscriptSheetScreen() {
  const { t } = useLingui();
  const ctrl = useRenameTranscriptSheetController();
  const paddingBottom = useBottomSheetBottomPadding({ androidPadding: 8 });
  return (
    <View className="bg-miscellaneous-sheet-background-neutral" style={{ paddingTop: ctrl.topPadding }}>
      <Stack.Screen options={ctrl.screenOptions} />
      <View testID="transcript.rename.sheet-content" className="gap-5 px-6" style={{ paddingBottom }}>
        <ComplianceSheetHeader
          title={ctrl.sheetTitle}
          titleVariant="title3High"
          showCloseButton={false}
          onClosePress={ctrl.close}
        />
        <Input size="compact" borderTone="neutral" radius="xl">
          <Input.Text
            ref={ctrl.inputRef}
            value={ctrl.value}
            onChangeText={ctrl.handleValueChange}
            onSubmitEditing={ctrl.handleSubmit}
            placeholder={t`Transcript name`}
            textVariant="body1"
            selectTextOnFocus
            returnKeyType="done"
            submitBehavior="submit"
            autoCorrect={false}
            spellCheck={false}
            accessibilityLabel={t`Transcript name`}
            accessibilityHint={t`Edits the saved name for this transcript.`}
            testID="transcript.rename.input"
          />
        </Input>
        <View className="flex-row gap-2">
          <Button
            variant="naked"
            disabled={ctrl.submitting}
            onPress={ctrl.close}
            className="min-h-12 flex-1 bg-transparent-fills-thick px-3 active:opacity-70"
            testID="transcript.rename.cancel"
          >
            <Text variant="body2High" maxFontSize={MAX_BUTTON_FONT_SIZE} className="text-secondary-strongest">
              <Trans>Cancel</Trans>
            </Text>
          </Button>
          <Button
            disabled={ctrl.saveDisabled && !ctrl.submitting}
            loading={ctrl.submitting}
            onPress={ctrl.handleSubmit}
            className="min-h-12 flex-1 px-3"
            testID="transcript.rename.save"
          >
            <Text variant="body2High" maxFontSize={MAX_BUTTON_FONT_SIZE}>
              <Trans>Save</Trans>
            </Text>
          </Button>
        </View>
      </View>
    </View>
  );
}
