/*
 * Shows one debug panel, looked up by id among the registered ones, with the overrides stored for
 * it. Values come down from the debug store, and edits go back through debugActions under the same
 * panel id, so the store stays the single source of what the controls show. A preset hands over a
 * whole set of values at once, while a control changes its own key. Actions run the panel's own
 * callbacks and don't pass through the override store here.
 */
import { Pressable, ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { type DebugPanel, debugActions, useDebugStore } from "#/src/foundation/debug";
import { DebugControls } from "../controls/debug-controls";
import { countActiveOverrides } from "../count-active-overrides";
import { DebugPill } from "../kit";
import { usePanels } from "../use-panels";

/**
 * One shared object stands in for missing overrides, so the fallback keeps the same identity from
 * render to render. An inline literal would hand DebugControls a new values object each time.
 */
const NOTHING_STORED = {};

const Heading = ({ text }: { text: string }) => (
  <Text variant="caption1High" role="heading" className="uppercase text-neutral-weak">
    {text}
  </Text>
);

/**
 * The presets field is optional on a panel, so undefined has to be stripped before the element
 * type can be taken.
 */
type Preset = NonNullable<DebugPanel["presets"]>[number];

interface DebugPresetBarProps {
  presets: readonly Preset[];
  /**
   * Receives just the values; the caller adds the panel id they are stored under.
   */
  onApply: (values: Preset["values"]) => void;
}

/**
 * Labels serve as React keys, so two presets of one panel must not share a label.
 */
const DebugPresetBar = ({ presets, onApply }: DebugPresetBarProps) =>
  presets.length > 0 ? (
    <View className="flex-row flex-wrap gap-2">
      {presets.map(({ label, values }) => (
        <DebugPill key={label} label={label} onPress={() => onApply(values)} />
      ))}
    </View>
  ) : null;

/** One feature's switches: ready-made scenes first, then each control. */
export function DebugPanelDetail({ panelId, onBack }: { panelId: string; onBack: () => void }) {
  // An id that no registered panel carries gives undefined here, and the component then renders
  // nothing.
  const panel = usePanels().find(({ id }) => id === panelId);
  // This hook has to stay above the early return, because React needs the same hooks to run on
  // each render, whether or not the panel is found.
  const values = useDebugStore((state) => state.overrides[panelId]) ?? NOTHING_STORED;
  if (!panel) return null;
  // Presets and actions may be absent from a panel; the empty defaults let the length checks and
  // the map below work without further tests.
  const { label, controls, presets = [], actions = [] } = panel;
  // With nothing overridden, Clear is disabled and turned transparent but stays in the layout, so
  // the title doesn't shift when the first override appears.
  const isClear = countActiveOverrides(panel, values) === 0;
  return (
    <View className="flex-1">
      <View className="flex-row items-center justify-between gap-3 px-5 py-3">
        <Pressable role="button" onPress={onBack} hitSlop={8}>
          <Text variant="body2High" className="text-brand-strong">
            ‹ Back
          </Text>
        </Pressable>
        <Text
          variant="body1High"
          role="heading"
          className="min-w-0 flex-1 text-center text-neutral-strongest"
        >
          {label}
        </Text>
        <Pressable
          role="button"
          disabled={isClear}
          onPress={() => debugActions.clearPanel(panelId)}
          hitSlop={8}
          className={isClear ? "opacity-0" : undefined}
        >
          <Text variant="body2High" className="text-danger-strong">
            Clear
          </Text>
        </Pressable>
      </View>
      <ScrollView showsVerticalScrollIndicator={false} contentContainerClassName="gap-5 px-5 pb-8 pt-2">
        {presets.length > 0 ? (
          <>
            <Heading text="Scenarios" />
            <DebugPresetBar
              presets={presets}
              onApply={(preset) => debugActions.applyPreset(panelId, preset)}
            />
          </>
        ) : null}
        {presets.length > 0 && controls.length > 0 ? (
          <View className="h-px bg-border-neutral-weaker" />
        ) : null}
        {controls.length > 0 ? (
          <>
            <Heading text="Customize" />
            <DebugControls
              controls={controls}
              values={values}
              onValueChange={(key, value) => debugActions.setOverride(panelId, key, value)}
            />
          </>
        ) : null}
        {actions.map((action) => (
          <Button key={action.label} variant="neutral" onPress={() => action.onPress()}>
            <Text variant="body2High" className="text-center">
              {action.label}
            </Text>
          </Button>
        ))}
      </ScrollView>
    </View>
  );
}
