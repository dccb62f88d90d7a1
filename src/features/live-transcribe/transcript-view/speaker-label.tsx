import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { palette } from "#/src/design-system/tokens/palette";

const TONES = {
  speaker: { box: "bg-beige-strongest", color: undefined, text: "text-neutral-strongest" },
  you: { box: undefined, color: palette.indicator.purple[200], text: "text-onbrand-weakest" },
} as const;

/** Who speaks the text below it. */
export const SpeakerLabel = ({ label, tone }: { label: string; tone: keyof typeof TONES }) => (
  <View
    className={`self-start rounded-full px-2.5 py-1 ${TONES[tone].box ?? ""}`}
    style={{ backgroundColor: TONES[tone].color }}
  >
    <Text variant="caption1High" className={TONES[tone].text}>
      {label}
    </Text>
  </View>
);
