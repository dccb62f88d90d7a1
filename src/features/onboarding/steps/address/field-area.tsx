import { type ReactNode, useRef } from "react";
import { ScrollView, View } from "react-native";
import { PRESS_KEEPS_FOCUS, revealFocusedField } from "#/src/platform/keyboard";

/** Scrolls only where large texts and the keyboard leave too little room. */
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
      // The edges would cut a field off that shakes.
      className="-mx-6"
      contentContainerClassName="px-6"
    >
      <View {...PRESS_KEEPS_FOCUS}>{children}</View>
    </ScrollView>
  );
}
