import { Stack } from "expo-router";
import { useState } from "react";
import { View } from "react-native";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { useBackEnds } from "#/src/design-system/use-back-ends";
import { TranscriptsPreferencesSheet } from "./preferences-sheet";
import { useTranscriptsScreenHeader } from "./screen-header";
import { TranscriptsBody } from "./transcripts-body";
import { useTranscriptsController } from "./use-transcripts-controller";

/** The calls and live sessions whose words are kept on this phone. */
export function TranscriptsScreen() {
  const [showsPreferences, setShowsPreferences] = useState(false);
  const ctrl = useTranscriptsController();
  useBackEnds(ctrl.isSelecting, ctrl.exitSelectionMode);
  const focusRef = useAccessibilityAutoFocus();
  const { headerOptions } = useTranscriptsScreenHeader({
    ctrl,
    onPreferencesPress: () => setShowsPreferences(true),
  });
  return (
    <View className="flex-1">
      <Stack.Screen options={headerOptions} />
      <TranscriptsBody ctrl={ctrl} focusRef={focusRef} />
      <TranscriptsPreferencesSheet
        visible={showsPreferences}
        onVisibleChange={setShowsPreferences}
        onDeleteAllSavedTranscripts={ctrl.confirmDeleteAllSavedTranscripts}
      />
    </View>
  );
}
