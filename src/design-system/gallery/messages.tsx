/*
 * Offers a button for each kind of toast and alert, and one more that opens a popover. The
 * examples are label and function pairs kept outside the component; pressing a button runs its
 * function, which talks to the toast or alert module directly, so the section holds no state. The
 * popover works differently: it hands "open" to the button that it wraps and "dismiss" to its
 * content.
 */
import { View } from "react-native";
import { wait } from "#/packages/core/wait";
import { Alert } from "../alert";
import { Button } from "../button";
import { FloatingPopover } from "../popover";
import { Text } from "../text";
import { toast } from "../toast";
import { Section } from "./section";

/**
 * Labels double as React keys and so must differ from one another. The calls are wrapped in
 * functions because they would otherwise run as the module loads; for "Loading" this also means
 * that every press starts a new wait, and the toast changes from its loading text to its success
 * text when that wait resolves. The buttons in the alerts carry no handlers, and "Undo" just
 * raises another toast, so trying an example changes no data.
 */
const EXAMPLES: [string, () => void][] = [
  ["Toast", () => toast("Link copied")],
  ["Success", () => toast.success("Contact saved")],
  ["Error", () => toast.error("The call could not be placed. Check your connection and try again.")],
  [
    "Warning",
    () => toast.warning("Your address is out of date", { description: "Emergency services need it." }),
  ],
  [
    "Info with action",
    () =>
      toast.info("Voicemail deleted", {
        action: { label: "Undo", onClick: () => toast("Voicemail restored") },
        cancel: { label: "Close", onClick: () => {} },
      }),
  ],
  [
    "Loading",
    () => toast.promise(wait(2000), { loading: "Saving your greeting…", success: "Greeting saved" }),
  ],
  ["Alert", () => Alert.alert("Saved", "Your changes are saved.")],
  [
    "Question",
    () =>
      Alert.alert("Delete this contact?", "Its favorites and notes are deleted with it.", [
        { text: "Cancel", style: "cancel" },
        { text: "Delete", style: "destructive" },
      ]),
  ],
  [
    "Choice",
    () =>
      Alert.alert("Which number?", "Ada has three numbers.", [
        { text: "Mobile" },
        { text: "Work" },
        { text: "Remove all", style: "destructive" },
        { text: "Cancel", style: "cancel" },
      ]),
  ],
];

/**
 * The popover stands outside the list of examples because its button needs the "open" function,
 * which exists only while the popover renders.
 */
export default function MessagesSection() {
  return (
    <Section title="Toasts, alerts and popovers">
      <View className="flex-row flex-wrap gap-3">
        {EXAMPLES.map(([label, show]) => (
          <Button key={label} variant="secondary" onPress={show}>
            <Text variant="body2High">{label}</Text>
          </Button>
        ))}
        <FloatingPopover
          content={({ dismiss }) => (
            <View className="gap-3 rounded-2xl bg-transparent-fills-full p-4">
              <Text className="text-neutral-strong">
                Captions are written by a machine and may differ from what was said.
              </Text>
              <Button size="sm" onPress={dismiss}>
                <Text variant="body2High">Got it</Text>
              </Button>
            </View>
          )}
        >
          {({ open }) => (
            <Button variant="secondary" onPress={open}>
              <Text variant="body2High">Popover</Text>
            </Button>
          )}
        </FloatingPopover>
      </View>
    </Section>
  );
}
