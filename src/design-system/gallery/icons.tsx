/*
 * Lays out the icon font's contents: the named icons, then the tab bar's drawables, then one icon
 * at two fixed sizes and once with font scaling allowed. The first two lists come from the keys of
 * the glyph maps, so an icon added there appears here too.
 */
import { View } from "react-native";
import { MavuIcon, type MavuIconName, TabIcon, type TabIconName } from "../icon";
import { ICON_GLYPH_MAP, TAB_ICON_CODE_POINTS } from "../icon-glyph-map";
import { palette } from "../tokens/palette";
import { Section } from "./section";

/**
 * The order matters: the first colour fills slot "#000001", the bottom layer, and the second fills
 * "#000002".
 */
const SLOT_COLORS = [palette.secondary[400], palette.secondary[800]];
/**
 * These must be the icons whose layers are slots in the glyph map. Others get no colour list,
 * because a list would replace the layers' own colours.
 */
const SLOTTED: readonly MavuIconName[] = ["settings-live-transcribe", "transcribe-mic-icon"];

export default function IconsSection() {
  return (
    <Section title="Icons">
      <View className="flex-row flex-wrap gap-4">
        {(Object.keys(ICON_GLYPH_MAP.icons) as MavuIconName[]).map((name) => (
          <MavuIcon
            key={name}
            name={name}
            className="text-icon-neutral-strongest"
            color={SLOTTED.includes(name) ? SLOT_COLORS : undefined}
          />
        ))}
      </View>
      <View className="flex-row flex-wrap gap-4">
        {(Object.keys(TAB_ICON_CODE_POINTS) as TabIconName[]).map((name) => (
          <TabIcon key={name} name={name} color={palette.primary[600]} />
        ))}
      </View>
      <View className="flex-row items-center gap-4">
        <MavuIcon name="call-back" className="size-4 text-icon-success-strong" />
        <MavuIcon name="call-back" className="size-8 text-icon-success-strong" />
        <MavuIcon name="call-back" className="text-icon-success-strong" allowFontScaling />
      </View>
    </Section>
  );
}
