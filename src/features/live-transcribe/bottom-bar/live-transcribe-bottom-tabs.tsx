import type { ReactNode } from "react";
import { Pressable, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { toggled } from "#/src/design-system/toggled";

const MAX_CAPTION_SIZE = 16;
/** A browser shrinks no text to fit, and "Transcribe" has to. */
const MAX_CENTRE_CAPTION_SIZE = 15;

type Control = "clear" | "style" | "transcribe" | "pause" | "flip" | "type";

interface TabButtonProps {
  children: ReactNode;
  label: string;
  isSelected?: boolean;
  onPress: () => void;
  accessibilityLabel: string;
  accessibilityHint: string;
}

export const TabButton = ({
  children,
  label,
  isSelected = false,
  onPress,
  accessibilityLabel,
  accessibilityHint,
}: TabButtonProps) => (
  <View className="flex-1 items-center">
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      accessibilityHint={accessibilityHint}
      {...toggled(isSelected)}
      onPress={onPress}
      className={cn(
        "w-[60px] items-center gap-1 rounded-lg py-1",
        isSelected ? "bg-beige-strongest" : "active:bg-neutral-weak",
      )}
    >
      {children}
      <Text
        variant={isSelected ? "caption1High" : "caption1Normal"}
        numberOfLines={1}
        maxFontSize={MAX_CAPTION_SIZE}
        className={isSelected ? "text-neutral-stronger" : "text-neutral-weak"}
      >
        {label}
      </Text>
    </Pressable>
  </View>
);

const SideIcon = ({ name, size, isSelected }: { name: MavuIconName; size: number; isSelected?: boolean }) => (
  <View className="size-6 items-center justify-center">
    <MavuIcon
      name={name}
      size={size}
      className={isSelected ? "text-icon-neutral-strongest" : "text-icon-neutral-weak"}
    />
  </View>
);

interface CentreButtonProps {
  icon: MavuIconName;
  caption: string;
  texts: { label: string; hint: string };
  onPress: () => void;
}

const CentreButton = ({ icon, caption, texts, onPress }: CentreButtonProps) => (
  <View className="flex-[1.35] items-center">
    <View className="-mt-9 mb-1 size-16 rounded-full bg-neutral-stronger">
      <Pressable
        role="button"
        aria-label={texts.label}
        accessibilityHint={texts.hint}
        onPress={onPress}
        className="size-16 items-center justify-center rounded-full border-4 border-secondary-weaker bg-secondary-stronger-enabled active:bg-secondary-strong-enabled dark:border-secondary-strongest"
      >
        <MavuIcon
          name={icon}
          size={32}
          className="text-icon-onbrand-stronger dark:text-icon-onsecondary-strongest"
        />
      </Pressable>
    </View>
    <Text
      variant="caption1Normal"
      aria-hidden
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={0.9}
      maxFontSize={MAX_CENTRE_CAPTION_SIZE}
      className="mt-0.5 w-[84px] text-center text-neutral-weak"
    >
      {caption}
    </Text>
  </View>
);

interface LiveTranscribeBottomTabsProps {
  className?: string;
  bottomInset?: number;
  labels: Record<Control, string>;
  accessibilityLabels: Record<Control, { label: string; hint: string }>;
  isTranscribing: boolean;
  isSettingsDrawerVisible: boolean;
  isFlipped: boolean;
  isTypeDrawerVisible: boolean;
  onClearPress: () => void;
  onStylePress: () => void;
  onTranscribePress: () => void;
  onFlipPress: () => void;
  onTypePress: () => void;
}

export function LiveTranscribeBottomTabs({
  className,
  bottomInset = 0,
  labels,
  accessibilityLabels,
  isTranscribing,
  isSettingsDrawerVisible,
  isFlipped,
  isTypeDrawerVisible,
  onClearPress,
  onStylePress,
  onTranscribePress,
  onFlipPress,
  onTypePress,
}: LiveTranscribeBottomTabsProps) {
  const textsOf = (control: Control) => ({
    label: labels[control],
    accessibilityLabel: accessibilityLabels[control].label,
    accessibilityHint: accessibilityLabels[control].hint,
  });
  const centre = isTranscribing ? "pause" : "transcribe";
  return (
    <View
      className={cn("flex-row items-end bg-neutral-stronger p-1", className)}
      style={{ paddingBottom: bottomInset + 4 }}
    >
      <TabButton {...textsOf("clear")} onPress={onClearPress}>
        <SideIcon name="trash-2" size={24} />
      </TabButton>
      <TabButton {...textsOf("style")} isSelected={isSettingsDrawerVisible} onPress={onStylePress}>
        <SideIcon name="palette" size={20} isSelected={isSettingsDrawerVisible} />
      </TabButton>
      <CentreButton
        icon={isTranscribing ? "lt-pause" : "lt-mic"}
        caption={labels[centre]}
        texts={accessibilityLabels[centre]}
        onPress={onTranscribePress}
      />
      <TabButton {...textsOf("flip")} isSelected={isFlipped} onPress={onFlipPress}>
        <SideIcon name="rotate-ccw" size={24} isSelected={isFlipped} />
      </TabButton>
      <TabButton {...textsOf("type")} isSelected={isTypeDrawerVisible} onPress={onTypePress}>
        <SideIcon name="keyboard" size={28} isSelected={isTypeDrawerVisible} />
      </TabButton>
    </View>
  );
}
