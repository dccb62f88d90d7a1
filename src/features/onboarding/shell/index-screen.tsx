import { View } from "react-native";

/** Blank: the flow replaces it at once with the step to go on with. */
export const OnboardingIndexScreen = () => <View className="flex-1 bg-neutral-strongest" />;
