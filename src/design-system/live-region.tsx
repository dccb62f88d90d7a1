import { View, type ViewProps } from "react-native";

/** A screen reader says what is new in it. A plain `View` draws nothing, so a phone would leave it out. */
export const LiveRegion = ({ isUrgent = false, ...props }: ViewProps & { isUrgent?: boolean }) => (
  <View collapsable={false} accessibilityLiveRegion={isUrgent ? "assertive" : "polite"} {...props} />
);
