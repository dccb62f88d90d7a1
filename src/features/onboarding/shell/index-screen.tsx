import { View } from "react-native";

/** Empty, since the flow replaces it at once by the current step. */
export const OnboardingIndexScreen = () => <View className="flex-1 bg-neutral-strongest" />;
