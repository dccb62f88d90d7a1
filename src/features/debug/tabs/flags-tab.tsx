/*
 * Lists the registered feature flags with a switch for each, or a short notice when there are
 * none. A row reads its flag's stored value from the debug store and writes changes back through
 * debugActions, so the store holds the state and the switch merely follows it.
 */
import { View } from "react-native";
import { Switch } from "#/src/design-system/switch";
import { Text } from "#/src/design-system/text";
import { type DebugFlag, debugActions, useDebugStore } from "#/src/foundation/debug";
import { DebugPage } from "../kit";
import { useFlags } from "../use-panels";

function FlagRow({ flag: { id, label, description, defaultValue } }: { flag: DebugFlag }) {
  // The fallback applies to null or undefined alone, so a stored false still wins over a default
  // of true.
  const value = useDebugStore((state) => state.flags[id]) ?? defaultValue;
  return (
    <View className="flex-row items-center gap-4">
      <View className="min-w-0 flex-1">
        <Text className="text-neutral-strongest">{label}</Text>
        {description ? (
          <Text variant="caption1Normal" className="text-neutral-weak">
            {description}
          </Text>
        ) : null}
      </View>
      <Switch
        value={value}
        accessibilityLabel={label}
        onValueChange={(next) => debugActions.setFlag(id, next)}
      />
    </View>
  );
}

function DebugFlagsPanel() {
  const flags = useFlags();
  if (flags.length === 0)
    return <Text className="text-center text-neutral-weak">No feature flags registered</Text>;
  return flags.map((flag) => <FlagRow key={flag.id} flag={flag} />);
}

export const DebugFlagsTab = () => (
  <DebugPage>
    <DebugFlagsPanel />
  </DebugPage>
);
