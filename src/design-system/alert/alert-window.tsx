import type { ReactNode } from "react";
import { Modal, View } from "react-native";
import { useIsBehindFrontLayer } from "../front-layer";
import { StrayPresses } from "../stray-presses";

interface AlertWindowProps {
  onRequestClose: () => void;
  children: ReactNode;
}

/** Hidden while a call is in front. Takes no touch until the user can have seen it. */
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
