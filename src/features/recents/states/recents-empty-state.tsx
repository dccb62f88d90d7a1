/*
 * Fills the screen with placeholder rows above a footer that offers two ways to a first call:
 * opening the contacts or trying a demo call. The component keeps no state and hands both presses
 * to its caller.
 */
import { useLingui } from "@lingui/react/macro";
import { useHeaderHeight } from "expo-router/react-navigation";
import { View } from "react-native";
import { SkeletonRow } from "#/src/design-system/skeleton-row";
import { Text } from "#/src/design-system/text";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { EmptyStateCtaButton } from "../cards/cta-buttons";
import { PromoGradient } from "../cards/promo-gradient";

/**
 * Fixed widths give the rows an uneven look that stays the same on each render. The ids serve as
 * React keys.
 */
const SKELETON_ROWS = [
  { id: "one", nameWidth: 184 },
  { id: "two", nameWidth: 148 },
  { id: "three", nameWidth: 202 },
  { id: "four", nameWidth: 176 },
  { id: "five", nameWidth: 228 },
  { id: "six", nameWidth: 228 },
  { id: "seven", nameWidth: 174 },
  { id: "eight", nameWidth: 228 },
  { id: "nine", nameWidth: 228 },
  { id: "ten", nameWidth: 228 },
];

interface RecentsEmptyStateProps {
  onSeeContacts: () => void;
  onTryDemoCall: () => void;
}

/** The recents tab before the first call, while the app may not read the contacts. */
export function RecentsEmptyState({ onSeeContacts, onTryDemoCall }: RecentsEmptyStateProps) {
  const { t } = useLingui();
  // The rows start 16 below the header, so a header of 64 gives a padding of 80.
  const headerHeight = useHeaderHeight();
  // The rows take whatever height the footer leaves and are clipped there, so ten of them may be
  // more than fit. The gradient starts 160 above the footer and ends at its top edge, which lets
  // the last rows fade out instead of being cut off.
  return (
    <View className="flex-1 bg-beige-weakest">
      <View className="shrink grow basis-0 gap-4 overflow-hidden" style={{ paddingTop: headerHeight + 16 }}>
        {SKELETON_ROWS.map(({ id, nameWidth }) => (
          <SkeletonRow key={id} nameWidth={nameWidth} />
        ))}
      </View>
      <ScreenFooter className="items-center gap-8 bg-beige-weakest px-10 pb-6">
        <PromoGradient variant="strongFade" style={{ top: -160, bottom: undefined, height: 160 }} />
        <View className="max-w-[322px] gap-2">
          <Text
            variant="ppmoriTitle1High"
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
          >
            {t`Make your first call`}
          </Text>
          <Text variant="ppmoriBody2Normal" className="text-center text-neutral-strong">
            {t`Access your contacts to make calls faster, or try a demo call.`}
          </Text>
        </View>
        <View className="w-full max-w-[322px] gap-3">
          <EmptyStateCtaButton variant="primary" label={t`See my contacts`} onPress={onSeeContacts} />
          <EmptyStateCtaButton variant="secondary" label={t`Try a test call`} onPress={onTryDemoCall} />
        </View>
      </ScreenFooter>
    </View>
  );
}
