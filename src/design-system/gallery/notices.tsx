/*
 * Shows the notice without a type and then as info, label and floating. The info text appears
 * twice, the second time with high prominence, so that the two can be compared on equal words.
 */
import { View } from "react-native";
import { Notice } from "../notice";
import { Section } from "./section";

export default function NoticesSection() {
  return (
    <Section title="Notices">
      <View className="gap-4">
        <Notice>Calls to emergency services need your current address.</Notice>
        <Notice type="info">Captions appear a moment after the other person speaks.</Notice>
        <Notice type="info" prominence="high">
          Captions appear a moment after the other person speaks.
        </Notice>
        <Notice type="label" title="Good to know">
          You can change how your voice sounds at any time in the settings.
        </Notice>
        <Notice type="floating">Your details are encrypted and never shared.</Notice>
      </View>
    </Section>
  );
}
