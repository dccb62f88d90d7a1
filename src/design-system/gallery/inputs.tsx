/*
 * Shows the text input in its states: clearable, compact with a border, with an error, disabled
 * and multiline, followed by the search bar. The name, the note and the query are each held in
 * local state and passed back as the value, so typing in one leaves the others alone. The
 * remaining inputs have fixed values and no change handler, since they are there for their looks.
 */
import { useState } from "react";
import { View } from "react-native";
import { Input } from "../input";
import { SearchBar } from "../search-bar";
import { Section } from "./section";

export default function InputsSection() {
  // Starts filled so that there is something to clear, whereas the note and the query start empty
  // and let their placeholders show.
  const [name, setName] = useState("Maya Torres");
  const [query, setQuery] = useState("");
  const [note, setNote] = useState("");
  return (
    <Section title="Input">
      <Input>
        <Input.Text
          value={name}
          onChangeText={setName}
          clearable
          clearAccessibilityLabel="Clear"
          accessibilityLabel="Name"
        />
      </Input>
      <Input borderTone="neutral" size="compact" radius="xl" focusBorderTone="secondary">
        <Input.Text value="" placeholder="Compact, with a border" textVariant="ppmoriBody1" />
      </Input>
      <Input error="Please enter a valid e-mail address, such as name@example.com">
        <Input.Text value="maya@" accessibilityLabel="E-mail" />
      </Input>
      <Input disabled>
        <Input.Text value="Not to be changed" clearable />
      </Input>
      <Input>
        <Input.Text
          value={note}
          onChangeText={setNote}
          multiline
          textAlignVertical="top"
          placeholder="Several lines"
          className="py-4"
          style={{ height: 112, paddingTop: 16 }}
        />
      </Input>
      <View className="pt-2">
        <SearchBar
          value={query}
          onChangeText={setQuery}
          placeholder="Search"
          accessibilityLabel="Search"
          clearAccessibilityLabel="Clear search"
          cancelLabel="Cancel"
        />
      </View>
    </Section>
  );
}
