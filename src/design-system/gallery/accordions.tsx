/*
 * Draws the gallery's accordion examples: one list with two items and a divider, then a single
 * notice in each of two coloured variants. All of them keep their own open state, since the
 * section passes only a `defaultValue` and holds nothing itself.
 */
import { View } from "react-native";
import { Accordion } from "../accordion";
import { Text } from "../text";
import { Section } from "./section";

/**
 * A `defaultValue` has to match the `value` of an item in the same accordion: "hours" names the
 * first item of the list, not "links". The two notices can share the value "notice" because each
 * sits in an accordion of its own. `listPosition` is set by hand, so an item added at either end
 * means moving "first" or "last" along.
 */
export default function AccordionsSection() {
  return (
    <Section title="Accordions">
      <View className="gap-5">
        <Accordion type="single" defaultValue="hours" variant="list">
          <Accordion.Item value="hours" listPosition="first">
            <Accordion.Trigger>
              <Accordion.Title>Operating hours</Accordion.Title>
            </Accordion.Trigger>
            <Accordion.Content>
              <Text>Monday to Friday, 8 AM to 6 PM</Text>
            </Accordion.Content>
          </Accordion.Item>
          <Accordion.Divider />
          <Accordion.Item value="links" listPosition="last">
            <Accordion.Trigger>
              <Accordion.Title>Links</Accordion.Title>
            </Accordion.Trigger>
            <Accordion.Content>
              <Text>No links available.</Text>
            </Accordion.Content>
          </Accordion.Item>
        </Accordion>
        {(["error", "brand"] as const).map((variant) => (
          <Accordion key={variant} type="single" defaultValue="notice">
            <Accordion.Item value="notice" variant={variant}>
              <Accordion.Trigger>
                <Accordion.Icon name="info-filled" />
                <Accordion.Title>The call ended early</Accordion.Title>
              </Accordion.Trigger>
              <Accordion.Content>
                <Text>You can try again from recents or call back now.</Text>
              </Accordion.Content>
            </Accordion.Item>
          </Accordion>
        ))}
      </View>
    </Section>
  );
}
