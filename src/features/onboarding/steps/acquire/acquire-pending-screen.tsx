/*
 * Mounting this screen starts the claim of a number and unmounting drops its outcome; the view
 * holds only the animation.
 */
import { View } from "react-native";
import { AcquirePendingAnimation } from "./acquire-pending-animation";
import { useAcquireController } from "./use-acquire-controller";

export function AcquirePendingScreen() {
  useAcquireController();
  return (
    <View className="flex-1 bg-neutral-strongest" testID="onboarding.acquire-pending">
      <AcquirePendingAnimation />
    </View>
  );
}
