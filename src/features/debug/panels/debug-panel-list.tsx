/*
 * Lists the registered debug panels as rows, each with a badge for its active overrides, and
 * reports the id of a pressed row to the parent. Rows and list read the same override store and
 * count with the same function, so the badges and the "Clear all" button agree.
 */
import { Pressable, View } from "react-native";
import { Text } from "#/src/design-system/text";
import { type DebugPanel, debugActions, useDebugStore } from "#/src/foundation/debug";
import { countActiveOverrides } from "../count-active-overrides";
import { usePanels } from "../use-panels";

const CHEVRON = "›";

/**
 * Each row selects its own panel's overrides, so the badge follows that entry. A count of 0 leaves
 * the badge out.
 */
function PanelRow({ panel, onPress }: { panel: DebugPanel; onPress: () => void }) {
  const count = countActiveOverrides(
    panel,
    useDebugStore((state) => state.overrides[panel.id]),
  );
  return (
    <Pressable
      role="button"
      onPress={onPress}
      className="min-h-12 flex-row items-center gap-2 border-b border-neutral-weaker py-3 active:opacity-80"
    >
      <Text className="min-w-0 flex-1 text-neutral-strongest">{panel.label}</Text>
      {count > 0 ? (
        <View className="rounded-full bg-brand-stronger-enabled px-2 py-0.5">
          <Text variant="caption1High" className="text-onbrand-stronger">{`${count} active`}</Text>
        </View>
      ) : null}
      <Text variant="title3Normal" aria-hidden className="text-neutral-weak">
        {CHEVRON}
      </Text>
    </Pressable>
  );
}

export function DebugPanelList({ onSelect }: { onSelect: (panelId: string) => void }) {
  const panels = usePanels();
  // The selector boils the overrides down to one boolean, so moving from one active override to
  // two leaves its result unchanged. Only registered panels are counted: values stored under
  // another id don't bring up the button.
  const hasOverrides = useDebugStore(({ overrides }) =>
    panels.some((panel) => countActiveOverrides(panel, overrides[panel.id]) > 0),
  );
  // Placed after both hooks, so that their order holds when panels turn up later.
  if (panels.length === 0)
    return <Text className="p-5 text-center text-neutral-weak">No screen panels registered</Text>;
  return (
    <View>
      {hasOverrides ? (
        <Pressable role="button" onPress={debugActions.clearAll} hitSlop={8} className="self-end py-2">
          <Text variant="body2High" className="text-danger-strong">
            Clear all
          </Text>
        </Pressable>
      ) : null}
      {panels.map((panel) => (
        <PanelRow key={panel.id} panel={panel} onPress={() => onSelect(panel.id)} />
      ))}
    </View>
  );
}
