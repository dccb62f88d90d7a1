import { createContext, use, useState } from "react";
import { type PressableProps, View, type ViewProps } from "react-native";
import { Pressable } from "../pressable";
import { createFingers } from "./fingers";

const FingersContext = createContext(createFingers());

/** Around keys that two thumbs may press at once. */
export function KeyArea(props: ViewProps) {
  const [fingers] = useState(createFingers);
  return (
    <FingersContext value={fingers}>
      <View {...fingers.touches} {...props} />
    </FingersContext>
  );
}

export interface KeyProps extends PressableProps {
  onPress: () => void;
  onLongPress?: () => void;
  /** For "Call": a finger may rest on it while others type, and it acts only when that finger lifts. */
  waitsForLift?: boolean;
}

export function Key({ onPress, onLongPress, waitsForLift, ...props }: KeyProps) {
  const fingers = use(FingersContext);
  const hold = () => {
    fingers.finishFirst();
    onLongPress?.();
  };
  return (
    <Pressable
      {...props}
      ref={(key) => (key && !props.disabled ? fingers.add(key, { run: onPress, waitsForLift }) : undefined)}
      onPress={onPress}
      onLongPress={onLongPress && hold}
    />
  );
}
