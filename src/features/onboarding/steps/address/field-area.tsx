import { type ReactNode, useRef } from "react";
import { ScrollView, View } from "react-native";
import { PRESS_KEEPS_FOCUS, revealFocusedField } from "#/src/platform/keyboard";

/** Scrolls only if large letters and the keyboard leave too little room for the fields. */
export function FieldArea({ children }: { children: ReactNode }) {
  const area = useRef<ScrollView>(null);
  return (
    <ScrollView
      ref={area}
      onLayout={() => revealFocusedField(area.current)}
      bounces={false}
      overScrollMode="never"
      showsVerticalScrollIndicator={false}
      keyboardShouldPersistTaps="always"
      // Wider than the fields, since a field that shakes would be cut off at the edges.
      className="-mx-6"
      contentContainerClassName="px-6"
    >
      <View {...PRESS_KEEPS_FOCUS}>{children}</View>
    </ScrollView>
  );
}
