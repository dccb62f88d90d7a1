import type { ReactNode } from "react";
import { Modal, View } from "react-native";
import { useIsBehindFrontLayer } from "../front-layer";
import { useIsSeen } from "./use-is-seen";

interface AlertWindowProps {
  onRequestClose: () => void;
  children: ReactNode;
}

/** Steps aside for a call, and takes no touch before it can have been seen. */
export function AlertWindow({ onRequestClose, children }: AlertWindowProps) {
  const isSeen = useIsSeen();
  return (
    <Modal
      visible={!useIsBehindFrontLayer()}
      transparent
      statusBarTranslucent
      animationType="fade"
      onRequestClose={onRequestClose}
    >
      <View pointerEvents={isSeen ? "auto" : "none"} className="flex-1">
        {children}
      </View>
    </Modal>
  );
}
