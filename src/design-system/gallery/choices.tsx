/*
 * Shows the controls for choosing a value: switches, radios, a segmented picker, sliders and
 * selection cards. They are controlled, so each change goes through this section's state and comes
 * back as a prop. Several controls share one state on purpose of comparison: a press on one shows
 * how the others look when their value changes from outside.
 */
import { useState } from "react";
import { Pressable, View } from "react-native";
import { Radio } from "../radio";
import { SegmentedPicker } from "../segmented-picker";
import { SelectionCard } from "../selection-card";
import { Slider } from "../slider";
import { Switch } from "../switch";
import { Text } from "../text";
import { Section } from "./section";

/**
 * `as const` keeps the values as literals, from which the type of the `size` state is derived; a
 * new entry widens that type by itself. The last label is longer, which shows how the picker deals
 * with uneven widths.
 */
const SIZES = [
  { value: "small", label: "Small" },
  { value: "medium", label: "Medium" },
  { value: "large", label: "Larger than the others" },
] as const;

export default function ChoicesSection() {
  // Shared by the first two switches, the first two radios and the first two cards, half of them
  // showing its opposite. Pressing the compact card sets it to false: the first switch goes off,
  // "The other way" goes on, and the selection moves from the first card to the second.
  const [on, setOn] = useState(true);
  const [size, setSize] = useState<(typeof SIZES)[number]["value"]>("medium");
  // Moves in whole steps from 0 to 10, so the text below prints it as it is.
  const [level, setLevel] = useState(4);
  // Its slider has no `step`, so the value can have many decimals; the text rounds it to two, and
  // 0.3 reads "0.30".
  const [share, setShare] = useState(0.3);
  return (
    <Section title="Choices">
      <View className="flex-row items-center gap-4">
        <Switch value={on} onValueChange={setOn} accessibilityLabel="Captions" />
        <Switch value={!on} onValueChange={(value) => setOn(!value)} accessibilityLabel="The other way" />
        <Switch value disabled accessibilityLabel="Fixed" />
        <Pressable role="button" className="flex-row items-center gap-3 p-2" onPress={() => setOn(!on)}>
          <Radio decorative selected={on} />
          <Radio decorative selected={!on} size={28} />
          <Radio decorative selected disabled />
          <Radio decorative selected={false} disabled />
        </Pressable>
      </View>
      <SegmentedPicker options={SIZES} value={size} onValueChange={setSize} />
      <View>
        <Slider
          min={0}
          max={10}
          step={1}
          value={level}
          onValueChange={setLevel}
          accessibilityLabel="Text size"
        />
        <Slider min={0} max={1} value={share} onValueChange={setShare} accessibilityLabel="Volume" />
        <Text className="text-neutral-strong">
          {level} and {share.toFixed(2)}
        </Text>
      </View>
      <SelectionCard selected={on} onSelect={() => setOn(true)}>
        <SelectionCard.Header>
          <SelectionCard.Text>
            <SelectionCard.Title>Captions of what is said</SelectionCard.Title>
            <SelectionCard.Subtitle>I speak for myself and read what the others say.</SelectionCard.Subtitle>
          </SelectionCard.Text>
          <SelectionCard.Radio />
        </SelectionCard.Header>
      </SelectionCard>
      <SelectionCard size="compact" selected={!on} onSelect={() => setOn(false)}>
        <SelectionCard.Text>
          <SelectionCard.Title>I type, and a voice speaks for me</SelectionCard.Title>
        </SelectionCard.Text>
        <SelectionCard.Radio />
      </SelectionCard>
      <SelectionCard size="compact" disabled>
        <SelectionCard.Text>
          <SelectionCard.Title>Not available in your country</SelectionCard.Title>
        </SelectionCard.Text>
        <SelectionCard.Radio />
      </SelectionCard>
    </Section>
  );
}
