/*
 * Draws a list of debug controls from their descriptions and reports each change by key.
 * DebugControls filters the visible ones, ControlRow picks the component for the type and fills in
 * the default, and the row calls back with a single new value. ControlRow then expands that value
 * into every key it writes. Nothing is stored here: the caller has to pass the new values back in
 * for a row to change.
 */
import { View } from "react-native";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import type { DebugControl } from "#/src/foundation/debug";
import { DebugPill } from "../kit";
import { getControlValueChange } from "./control-value-change";

type Values = Readonly<Record<string, unknown>>;

interface RowProps {
  control: DebugControl;
  /** As stored, or the control's default. */
  value: unknown;
  onChange: (value: unknown) => void;
}

const Label = ({ children }: { children: string }) => (
  <Text variant="subheadingNormal" className="text-neutral-strong">
    {children}
  </Text>
);

/**
 * The value is compared strictly, so a stored value that is neither true nor false selects neither
 * pill. With no stored value and no default, Off is selected.
 */
const ToggleControl = ({ control, value = false, onChange }: RowProps) => (
  <View className="gap-2">
    <Label>{control.label}</Label>
    <View className="flex-row gap-2">
      <DebugPill label="Off" isSelected={value === false} onPress={() => onChange(false)} />
      <DebugPill label="On" isSelected={value === true} onPress={() => onChange(true)} />
    </View>
  </View>
);

/**
 * With no stored value and no default, the first option looks selected, though nothing is written
 * until a pill is pressed.
 */
const PickerControl = ({ control, value = control.options?.[0], onChange }: RowProps) => (
  <View className="gap-2">
    <Label>{control.label}</Label>
    <View className="flex-row flex-wrap gap-2">
      {control.options?.map((option) => (
        <DebugPill
          key={option}
          label={option}
          isSelected={option === value}
          onPress={() => onChange(option)}
        />
      ))}
    </View>
  </View>
);

function SliderControl({ control, value, onChange }: RowProps) {
  // With min 0, max 10 and step 4, a value of 8 fills 80% of the bar; More gives 10 and not 12,
  // and Less gives 4. The bar's width divides by max - min, so max has to be greater than min.
  const { label, min = 0, max = 1, step = 1 } = control;
  // Anything but a number is shown as min, and the buttons then step from there.
  const shown = typeof value === "number" ? value : min;
  return (
    <View className="gap-2">
      <View className="flex-row justify-between gap-4">
        <Label>{label}</Label>
        <Label>{String(shown)}</Label>
      </View>
      <View className="flex-row items-center gap-3">
        <IconButton
          variant="neutral"
          size="sm"
          aria-label={`Less ${label}`}
          onPress={() => onChange(Math.max(min, shown - step))}
        >
          <Icon name="minus" className="size-5" />
        </IconButton>
        <View className="h-1 flex-1 overflow-hidden rounded-full bg-neutral-weak">
          <View
            className="h-1 bg-brand-strong-enabled"
            style={{ width: `${((shown - min) / (max - min)) * 100}%` }}
          />
        </View>
        <IconButton
          variant="neutral"
          size="sm"
          aria-label={`More ${label}`}
          onPress={() => onChange(Math.min(max, shown + step))}
        >
          <Icon name="plus" className="size-5" />
        </IconButton>
      </View>
    </View>
  );
}

/**
 * The value is turned into text for the input, so a stored number can be shown, but an edit always
 * reports a string.
 */
const TextControl = ({ control, value = "", onChange }: RowProps) => (
  <View className="gap-2">
    <Label>{control.label}</Label>
    <Input size="compact">
      <Input.Text
        aria-label={control.label}
        placeholder={control.label}
        value={String(value)}
        onChangeText={onChange}
      />
    </Input>
  </View>
);

/**
 * The keys are the control types, so a new type needs its row component here to be drawn.
 */
const ROWS = { toggle: ToggleControl, picker: PickerControl, slider: SliderControl, text: TextControl };

interface ControlRowProps {
  control: DebugControl;
  value: unknown;
  values: Values;
  onValueChange: (key: string, value: unknown) => void;
}

function ControlRow({ control, value, values, onValueChange }: ControlRowProps) {
  const Row = ROWS[control.type];
  // A control of a type without a row draws nothing and leaves the others in place.
  if (!Row) return null;
  // One change may write several keys. A control without its own getValueChange writes just its
  // key; otherwise each entry of the result is sent as a separate onValueChange call.
  const change = (next: unknown) => {
    for (const [key, written] of Object.entries(getControlValueChange(control, next, values)))
      onValueChange(key, written);
  };
  // Only null and undefined give way to the default. A stored false, 0 or empty text is kept.
  return <Row control={control} value={value ?? control.defaultValue} onChange={change} />;
}

interface DebugControlsProps {
  controls: readonly DebugControl[];
  /** What is stored, without defaults. */
  values: Values;
  onValueChange: (key: string, value: unknown) => void;
}

/**
 * visibleWhen gets the stored values without defaults, so a condition on another control has to
 * cope with undefined. A control without a condition is shown.
 */
export const DebugControls = ({ controls, values, onValueChange }: DebugControlsProps) => (
  <View className="gap-5">
    {controls
      .filter(({ visibleWhen }) => visibleWhen?.(values) ?? true)
      .map((control) => (
        <ControlRow
          key={control.key}
          control={control}
          value={values[control.key]}
          values={values}
          onValueChange={onValueChange}
        />
      ))}
  </View>
);
