import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated, { FadeIn, FadeOut, LinearTransition } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text, type TextProps } from "#/src/design-system/text";
import { PROVIDERS, type Provider } from "./providers";

const OPENING_MS = 160;
const OPTIONS_ID = "provider-options";
const MOVES = LinearTransition.duration(OPENING_MS);

export const FieldLabel = (props: Pick<TextProps, "children" | "aria-hidden">) => (
  <Text variant="ppmoriSubheadingNormal" className="text-neutral-strongest" {...props} />
);

interface ProviderOptionProps {
  provider: Provider;
  selected: boolean;
  isLast: boolean;
  onSelect: (provider: Provider) => void;
}

const ProviderOption = ({ provider, selected, isLast, onSelect }: ProviderOptionProps) => (
  <Pressable
    role="menuitem"
    // A browser's menu items know no such state.
    accessibilityState={{ selected }}
    testID={provider.testID}
    onPress={() => onSelect(provider)}
    className={cn(
      "min-h-12 flex-row items-center justify-between gap-2 px-4 py-3 active:bg-neutral-weak",
      !isLast && "border-b border-neutral-weaker",
    )}
  >
    <Text className="text-neutral-strongest">{provider.name}</Text>
    {selected ? <MavuIcon name="check" size={20} className="text-icon-brand-strong" /> : null}
  </Pressable>
);

interface ProviderSelectProps {
  value: Provider | undefined;
  isOpen: boolean;
  onToggle: () => void;
  onSelect: (provider: Provider) => void;
}

export function ProviderSelect({ value, isOpen, onToggle, onSelect }: ProviderSelectProps) {
  const { t } = useLingui();
  const label = t`Who's your current IP Relay Provider?`;
  return (
    <Animated.View layout={MOVES} className="gap-2">
      <FieldLabel aria-hidden>{label}</FieldLabel>
      <Animated.View layout={MOVES}>
        <Pressable
          role="combobox"
          aria-expanded={isOpen}
          aria-controls={OPTIONS_ID}
          aria-label={value ? `${label} ${value.name}` : label}
          accessibilityHint={t`Opens the IP Relay provider list`}
          testID="default-provider::provider-field"
          onPress={onToggle}
          className={cn(
            "min-h-14 flex-row items-center justify-between gap-2 rounded-xl border-2 bg-transparent-fills-thick px-4 py-3",
            isOpen ? "border-brand-strong" : "border-transparent",
          )}
        >
          <Text
            variant={value ? "body1Normal" : "body1Italic"}
            className={cn("flex-1", value ? "text-neutral-strongest" : "text-neutral-weak")}
          >
            {value ? value.name : <Trans>Select your provider</Trans>}
          </Text>
          <Animated.View
            style={{
              transform: [{ rotate: isOpen ? "-90deg" : "90deg" }],
              transitionProperty: "transform",
              transitionDuration: OPENING_MS,
            }}
          >
            <MavuIcon name="chevron-right" size={20} className="text-icon-neutral-strong" />
          </Animated.View>
        </Pressable>
      </Animated.View>
      {isOpen ? (
        <Animated.View
          role="menu"
          id={OPTIONS_ID}
          testID="default-provider::provider-dropdown"
          entering={FadeIn.duration(OPENING_MS)}
          exiting={FadeOut.duration(OPENING_MS)}
          className="overflow-hidden rounded-xl bg-transparent-fills-thick"
        >
          {PROVIDERS.map((provider, index) => (
            <ProviderOption
              key={provider.name}
              provider={provider}
              selected={provider.name === value?.name}
              isLast={index === PROVIDERS.length - 1}
              onSelect={onSelect}
            />
          ))}
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}

/** What was sent, once there is nothing left to change. */
export function ReadOnlyField({ label, value }: { label: "provider" | "phoneNumber"; value: string }) {
  const { t } = useLingui();
  return (
    <View className="gap-2">
      <FieldLabel>
        {label === "provider"
          ? t`Who's your current IP Relay provider?`
          : t`Your current IP Relay number to transfer`}
      </FieldLabel>
      <View className="min-h-14 justify-center rounded-xl bg-transparent-fills-thick px-4 py-3">
        <Text variant="body1Normal" className="text-neutral-strongest">
          {value}
        </Text>
      </View>
    </View>
  );
}
