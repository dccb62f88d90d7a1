import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { toast } from "#/src/design-system/toast";
import { ToastButton } from "#/src/design-system/toast/toast-button";

const UNDO_TOAST = "lt-undo-clear";
const DURATION_MS = 6000;

interface UndoTexts {
  label: string;
  accessibilityLabel: string;
  accessibilityHint: string;
}

const UndoToast = ({
  label,
  accessibilityLabel,
  accessibilityHint,
  onPress,
}: UndoTexts & { onPress: () => void }) => (
  <View pointerEvents="box-none" className="w-full items-center">
    <ToastButton
      label={accessibilityLabel}
      hint={accessibilityHint}
      onPress={onPress}
      className="flex-row items-center gap-1 rounded-full bg-miscellaneous-buttons-alert-button p-3 shadow-lg active:opacity-80"
    >
      <View className="size-6 items-center justify-center">
        <MavuIcon name="rotate-ccw" size={18} className="text-icon-neutral-strongest" />
      </View>
      <Text variant="ppmoriBody2High" className="text-neutral-strongest">
        {label}
      </Text>
    </ToastButton>
  </View>
);

export function showUndoToast({ onUndo, ...texts }: UndoTexts & { onUndo: () => void }) {
  const undo = () => {
    onUndo();
    toast.dismiss(UNDO_TOAST);
  };
  return toast.custom(() => <UndoToast {...texts} onPress={undo} />, {
    id: UNDO_TOAST,
    duration: DURATION_MS,
  });
}
