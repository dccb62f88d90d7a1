import { useEffect, useState } from "react";
import { Modal, Pressable, ScrollView, View } from "react-native";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Switch } from "#/src/design-system/switch";
import { Text } from "#/src/design-system/text";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { ALL_PERMISSIONS, type PermissionKind } from "./contract";
import { promptActions, usePromptStore } from "./prompt-store";
import { readStatuses, setStatus } from "./statuses";

/** The phone speaks here, not the app, so these texts are no part of the app's catalog. */
const TEXTS: Record<PermissionKind, { icon: MavuIconName; name: string; wish: string }> = {
  microphone: { icon: "microphone", name: "Microphone", wish: "record audio" },
  contacts: { icon: "contacts", name: "Contacts", wish: "access your contacts" },
  notifications: { icon: "alert-bubble", name: "Notifications", wish: "send you notifications" },
  location: { icon: "location-pin", name: "Location", wish: "access this device’s location" },
  att: { icon: "device", name: "Advertising", wish: "track your activity" },
  call_phone: { icon: "phone", name: "Phone calls", wish: "make and manage phone calls" },
  phone_state: { icon: "device", name: "Phone state", wish: "read the phone’s state" },
  bluetooth: {
    icon: "speaker-bluetooth",
    name: "Nearby devices",
    wish: "find and connect to nearby devices",
  },
  speech_recognition: { icon: "microphone", name: "Speech recognition", wish: "recognise speech" },
};

/** What a phone would show over the app: its permission prompts and the app's page in its settings. */
export function PermissionPromptHost() {
  const kind = usePromptStore(({ prompts }) => prompts[0]?.kind);
  const isSettingsOpen = usePromptStore((state) => state.settingsOpen);
  return (
    <>
      {kind && <PermissionPrompt kind={kind} />}
      {isSettingsOpen && <AppSettings />}
    </>
  );
}

function PermissionPrompt({ kind }: { kind: PermissionKind }) {
  const { icon, wish } = TEXTS[kind];
  const refuse = () => promptActions.answer(false);
  useEffect(() => {
    changeAppState("inactive");
    return () => changeAppState("active");
  }, []);
  return (
    <Modal transparent animationType="fade" onRequestClose={refuse}>
      <View className="flex-1 items-center justify-center bg-black/50 p-8">
        <View
          role="alertdialog"
          aria-label={`Allow Mavu to ${wish}?`}
          className="w-full max-w-[320px] items-center gap-6 rounded-[28px] bg-background-neutral-stronger p-6 dark:bg-background-neutral-weak"
          testID="permission-prompt"
        >
          <View className="items-center gap-4">
            <MavuIcon name={icon} className="size-7 text-icon-brand-strong" />
            <Text variant="body1Normal" className="text-center text-neutral-strongest">
              Allow <Text variant="body1High">Mavu</Text> to {wish}?
            </Text>
          </View>
          <View className="w-full gap-1">
            <PromptButton label="Allow" onPress={() => promptActions.answer(true)} />
            <PromptButton label="Don’t allow" onPress={refuse} />
          </View>
        </View>
      </View>
    </Modal>
  );
}

function PromptButton({ label, onPress }: { label: string; onPress: () => void }) {
  return (
    <Pressable
      role="button"
      onPress={onPress}
      className="min-h-12 items-center justify-center rounded-2xl bg-background-neutral-weak px-4 active:opacity-70 dark:bg-background-neutral-weaker"
    >
      <Text variant="body2High" className="text-neutral-strongest">
        {label}
      </Text>
    </Pressable>
  );
}

/** The app's page in the phone's settings, where a permission that is no longer asked for can still be given. */
function AppSettings() {
  const [statuses, setStatuses] = useState(readStatuses);
  useEffect(() => changeAppState("background"), []);
  const toggle = (kind: PermissionKind) => {
    setStatus(kind, statuses[kind] === "granted" ? "blocked" : "granted");
    setStatuses(readStatuses());
  };
  const close = () => {
    promptActions.closeSettings();
    changeAppState("active");
  };
  return (
    <Modal animationType="slide" onRequestClose={close}>
      <View className="flex-1 bg-background-neutral-strongest">
        <View className="flex-row items-center gap-2 px-2 py-3">
          <Pressable
            role="button"
            aria-label="Back to Mavu"
            onPress={close}
            className="size-12 items-center justify-center"
          >
            <MavuIcon name="arrow-left" className="text-icon-neutral-strongest" />
          </Pressable>
          <Text variant="title2High" role="heading" className="text-neutral-strongest">
            App permissions
          </Text>
        </View>
        <ScrollView contentContainerClassName="px-4 pb-8">
          <View className="overflow-hidden rounded-3xl bg-background-neutral-stronger">
            {ALL_PERMISSIONS.filter((kind) => statuses[kind] !== "unavailable").map((kind) => (
              <SettingRow
                key={kind}
                kind={kind}
                on={statuses[kind] === "granted"}
                onToggle={() => toggle(kind)}
              />
            ))}
          </View>
        </ScrollView>
      </View>
    </Modal>
  );
}

function SettingRow({ kind, on, onToggle }: { kind: PermissionKind; on: boolean; onToggle: () => void }) {
  const { icon, name } = TEXTS[kind];
  return (
    <View className="min-h-16 flex-row items-center gap-4 px-4 py-3">
      <View className="w-6 items-center">
        <MavuIcon name={icon} className="text-icon-neutral-strong" />
      </View>
      <View className="flex-1">
        <Text className="text-neutral-strongest">{name}</Text>
        <Text variant="caption1Normal" className="text-neutral-strong">
          {on ? "Allowed" : "Not allowed"}
        </Text>
      </View>
      <Switch value={on} onValueChange={onToggle} accessibilityLabel={name} />
    </View>
  );
}
