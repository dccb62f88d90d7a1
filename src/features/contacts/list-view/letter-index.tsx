/*
 * Builds the letters from the contacts and turns a touch on them into a place in the list.
 * `listLetters` notes where each letter first occurs, and `LetterIndex` measures its height, thins
 * out the letters to fit and reports the chosen place through `onChoose`. The scrolling itself is
 * left to the parent.
 */
import { useState } from "react";
import { type GestureResponderEvent, View } from "react-native";
import { Text } from "#/src/design-system/text";
import { type ListedContact, simplify } from "#/src/services/contacts/address-list";

/**
 * Both the thinning and the touch positions count on lines of exactly this height, which is why
 * the letters ignore the phone's font scale.
 */
const LETTER_HEIGHT = 16;
const LETTER_STYLE = { fontSize: 11, lineHeight: LETTER_HEIGHT };
/** For names that don't begin with a letter, and for contacts without a name. */
const OTHERS = "#";

interface IndexLetter {
  letter: string;
  /** The place in the list of the first contact under the letter. */
  index: number;
}

const letterOf = ({ displayName }: ListedContact): string => {
  const first = simplify(displayName.trim().charAt(0)).toUpperCase();
  return /\p{L}/u.test(first) ? first : OTHERS;
};

export function listLetters(contacts: readonly ListedContact[]): IndexLetter[] {
  const letters = new Map<string, number>();
  for (const [index, contact] of contacts.entries()) {
    const letter = letterOf(contact);
    // Only the first contact under a letter counts: Anna, Ben, Bob give A at 0 and B at 1. The map
    // keeps the order of insertion, so the letters follow the order of the contacts.
    if (!letters.has(letter)) letters.set(letter, index);
  }
  return [...letters].map(([letter, index]) => ({ letter, index }));
}

/** The alphabet at the list's edge. Touching a letter scrolls to the names that begin with it. */
export function LetterIndex({
  letters,
  bottomInset = 0,
  onChoose,
}: {
  letters: readonly IndexLetter[];
  bottomInset?: number;
  onChoose: (index: number) => void;
}) {
  // Zero until the first layout, and no letters are drawn before that.
  const [height, setHeight] = useState(0);
  // The letter under the finger, shown large beside the column; undefined when nothing is touched.
  const [touched, setTouched] = useState<string>();
  // A low window shows only every second or third letter. Touching between two of them still chooses the hidden ones.
  const step = Math.max(1, Math.ceil((letters.length * LETTER_HEIGHT) / Math.max(height, 1)));

  // With 26 letters and a height of 300, 416 / 300 rounds up to a step of 2, so A, C, E and so on
  // remain.
  const shown = letters.filter((_, index) => index % step === 0);

  const choose = ({ nativeEvent }: GestureResponderEvent) => {
    // Scales the position in the drawn column to all the letters. With 13 of 26 shown the column
    // is 208 high, so a touch at 8 gives place 1, the hidden B.
    const place = Math.floor((nativeEvent.locationY / (shown.length * LETTER_HEIGHT)) * letters.length);
    // A drag may leave the column at either end, so the place is held to the first or last letter.
    const found = letters[Math.min(Math.max(place, 0), letters.length - 1)];
    // Moves within one letter don't scroll again. Lifting the finger resets `touched`, so the same
    // letter can be chosen anew.
    if (!found || found.letter === touched) return;
    setTouched(found.letter);
    onChoose(found.index);
  };

  // The outer view lets touches through to the list. The inner one takes them in place of its
  // letters, so `locationY` is measured from the column's top, and it refuses to hand a running
  // drag to another responder.
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      pointerEvents="box-none"
      className="absolute top-0 right-0 justify-center py-2"
      style={{ bottom: bottomInset }}
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height - LETTER_HEIGHT)}
    >
      {height > 0 ? (
        <View
          testID="contacts-letter-index"
          className="w-7 items-center"
          style={{ pointerEvents: "box-only", touchAction: "none" } as object}
          onStartShouldSetResponder={() => true}
          onMoveShouldSetResponder={() => true}
          onResponderTerminationRequest={() => false}
          onResponderGrant={choose}
          onResponderMove={choose}
          onResponderRelease={() => setTouched(undefined)}
          onResponderTerminate={() => setTouched(undefined)}
        >
          {shown.map(({ letter }) => (
            <Text
              key={letter}
              variant="caption1High"
              allowFontScaling={false}
              className="text-brand-strong"
              style={LETTER_STYLE}
            >
              {letter}
            </Text>
          ))}
        </View>
      ) : null}
      {touched ? (
        <View className="pointer-events-none absolute right-10 size-16 items-center justify-center self-center rounded-full bg-brand-stronger-enabled">
          <Text variant="ppmoriTitle1High" allowFontScaling={false} className="text-onbrand-stronger">
            {touched}
          </Text>
        </View>
      ) : null}
    </View>
  );
}
