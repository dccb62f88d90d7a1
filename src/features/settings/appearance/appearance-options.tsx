import { createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { cn } from "#/src/design-system/cn";
import { Pressable } from "#/src/design-system/pressable";
import { Radio } from "#/src/design-system/radio";
import { Text } from "#/src/design-system/text";
import type { ThemePreference } from "#/src/design-system/theme";
import { appearanceActions, useAppearanceStore } from "../appearance-store";
import { APPEARANCE_PREVIEW_COLORS, AppearancePreview, AppearanceSystemPreview } from "./appearance-preview";

interface AppearanceOptionsContextValue {
  preference: ThemePreference;
  onChange: (preference: ThemePreference) => void;
}

const AppearanceOptionsContext = createContext<AppearanceOptionsContextValue | null>(null);

function useAppearanceOptionsContext(): AppearanceOptionsContextValue {
  const value = use(AppearanceOptionsContext);
  if (!value) throw new ProviderMissingError("AppearanceOptions");
  return value;
}

const PREVIEWS: Record<ThemePreference, ReactNode> = {
  system: <AppearanceSystemPreview />,
  light: <AppearancePreview colors={APPEARANCE_PREVIEW_COLORS.light} />,
  dark: <AppearancePreview colors={APPEARANCE_PREVIEW_COLORS.dark} />,
};

interface AppearanceOptionProps {
  option: ThemePreference;
  label: string;
  accessibilityHint: string;
}

function AppearanceOption({ option, label, accessibilityHint }: AppearanceOptionProps) {
  const { preference, onChange } = useAppearanceOptionsContext();
  const isSelected = preference === option;
  return (
    <Pressable
      role="radio"
      aria-checked={isSelected}
      accessibilityLabel={label}
      accessibilityHint={accessibilityHint}
      testID={`appearance-${option}`}
      onPress={() => onChange(option)}
      className="min-w-0 flex-1 items-center gap-3 active:opacity-80"
    >
      <View className={cn("rounded-[10px] border-2 border-transparent", isSelected && "border-brand-strong")}>
        {PREVIEWS[option]}
      </View>
      <Text variant="subheadingNormal" maxFontSize={18} className="text-center text-neutral-stronger">
        {label}
      </Text>
      <Radio decorative selected={isSelected} />
    </Pressable>
  );
}

function Options({ children }: { children: ReactNode }) {
  const preference = useAppearanceStore((state) => state.preference);
  return (
    <AppearanceOptionsContext value={{ preference, onChange: appearanceActions.setPreference }}>
      <View role="radiogroup" className="flex-row rounded-3xl bg-transparent-fills-thick px-2 py-5">
        {children}
      </View>
    </AppearanceOptionsContext>
  );
}

export const AppearanceOptions = Object.assign(Options, { Option: AppearanceOption });
