import { type ReactNode, useState } from "react";
import { type LayoutChangeEvent, View } from "react-native";

/** The height of a field, the gap below it and one line of an error. */
const FIELD_ROOM = 57 + 12 + 22;

const heightOf = (report: (height: number) => void) => (event: LayoutChangeEvent) =>
  report(event.nativeEvent.layout.height);

interface FieldWithNoteProps {
  children: ReactNode;
  note: ReactNode;
}

/** Shows a field and, at the bottom, a note, which is hidden if the keyboard leaves too little room for both. */
export function FieldWithNote({ children, note }: FieldWithNoteProps) {
  const [height, setHeight] = useState(Number.POSITIVE_INFINITY);
  const [noteHeight, setNoteHeight] = useState(0);
  const fits = height - noteHeight >= FIELD_ROOM;
  return (
    <View className="min-h-0 flex-1 justify-between" onLayout={heightOf(setHeight)}>
      {children}
      <View
        onLayout={heightOf(setNoteHeight)}
        aria-hidden={!fits}
        importantForAccessibility={fits ? undefined : "no-hide-descendants"}
        className={fits ? undefined : "pointer-events-none absolute inset-x-0 bottom-0 opacity-0"}
      >
        {note}
      </View>
    </View>
  );
}
