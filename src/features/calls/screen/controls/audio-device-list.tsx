import { Pressable, ScrollView } from "react-native";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import type { RelayCallAudioDevice, RelayCallStrings } from "../contract";
import { fill } from "../fill";
import { ROUTE_ICONS } from "./route-labels";

interface AudioDeviceListProps {
  devices: RelayCallAudioDevice[];
  selectedId?: string;
  strings: RelayCallStrings;
  onSelect: (deviceId: string) => void;
}

export const AudioDeviceList = ({ devices, selectedId, strings, onSelect }: AudioDeviceListProps) => (
  <ScrollView
    role="radiogroup"
    accessibilityLabel={strings.audioRouteLabel}
    className="max-h-70 rounded-3xl bg-neutral-weak"
  >
    {devices.map(({ id, name, routeIcon }) => {
      const isSelected = id === selectedId;
      return (
        <Pressable
          key={id}
          role="radio"
          aria-checked={isSelected}
          accessibilityLabel={isSelected ? fill(strings.selectedAudioDeviceTemplate, { label: name }) : name}
          onPress={() => onSelect(id)}
          className="min-h-14 flex-row items-center gap-4 px-5 py-2 active:bg-neutral-weaker"
        >
          <Icon name={ROUTE_ICONS[routeIcon]} className={cn(isSelected && "text-brand-strong")} />
          <Text
            variant={isSelected ? "body1High" : "body1Normal"}
            className={cn("flex-1", isSelected ? "text-brand-strong" : "text-neutral-strongest")}
          >
            {name}
          </Text>
          {isSelected ? <Icon name="check" className="text-brand-strong" /> : null}
        </Pressable>
      );
    })}
  </ScrollView>
);
