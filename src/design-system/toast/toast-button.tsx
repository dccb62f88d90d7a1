import { View } from "react-native";
import { Pressable } from "react-native-gesture-handler";
import type { ToastButtonProps } from "./toast-button-props";

/** A press here is no tap on the toast: the gesture library's own pressable keeps the two apart. */
export const ToastButton = ({ label, hint, onPress, className, children }: ToastButtonProps) => (
  <Pressable
    accessibilityRole="button"
    accessibilityLabel={label}
    accessibilityHint={hint}
    onPress={onPress}
    hitSlop={12}
  >
    {({ pressed }) => (
      <View className={className} style={pressed ? { opacity: 0.8 } : undefined}>
        {children}
      </View>
    )}
  </Pressable>
);
