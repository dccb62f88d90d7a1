import type { ReactNode } from "react";
import { Modal, View } from "react-native";
import { useIsBehindFrontLayer } from "../front-layer";
import { StrayPresses } from "../stray-presses";

interface AlertWindowProps {
  onRequestClose: () => void;
  children: ReactNode;
}

/** Steps aside for a call, and takes no touch before it can have been seen. */
export function AlertWindow({ onRequestClose, children }: AlertWindowProps) {
  return (
    <Modal
      visible={!useIsBehindFrontLayer()}
      transparent
      statusBarTranslucent
      animationType="fade"
      onRequestClose={onRequestClose}
    >
      <View className="flex-1">
        {children}
        <StrayPresses />
      </View>
    </Modal>
  );
}
