import { View } from "react-native";
import Animated from "react-native-reanimated";
import type { AvatarSize } from "#/src/design-system/avatar";
import { type AvatarEntity, EntityAvatar } from "#/src/design-system/entity-avatar";
import { useReducedMotion } from "#/src/platform/window";

const RING = {
  from: { transform: [{ scale: 1 }], opacity: 0.5 },
  to: { transform: [{ scale: 1.45 }], opacity: 0 },
};
const DELAYS_MS = [0, 900];

/** The caller's picture with moving rings around it, since many users can't hear the phone ring. */
export function RingingAvatar({ entity, size }: { entity: AvatarEntity; size: AvatarSize }) {
  const reduceMotion = useReducedMotion();
  return (
    <View aria-hidden className="m-4">
      {reduceMotion
        ? null
        : DELAYS_MS.map((delay) => (
            <Animated.View
              key={delay}
              className="absolute inset-0 rounded-full bg-success-stronger-default"
              style={{
                opacity: 0,
                animationName: RING,
                animationDuration: 1800,
                animationDelay: delay,
                animationIterationCount: "infinite",
                animationTimingFunction: "ease-out",
              }}
            />
          ))}
      <EntityAvatar entity={entity} size={size}>
        <EntityAvatar.Image />
      </EntityAvatar>
    </View>
  );
}
