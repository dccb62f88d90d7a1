import { useHeaderHeight } from "expo-router/react-navigation";
import type { ReactNode } from "react";
import { ScrollView, View } from "react-native";
import { Button } from "./button";
import { LinearGradient } from "./linear-gradient";
import { SkeletonRow } from "./skeleton-row";
import { Text } from "./text";
import { useTheme } from "./theme";
import { ScreenFooter } from "./toast/screen-footer";

const SKELETON_WIDTHS = [184, 148, 202, 176, 228, 228, 174, 228, 228, 168, 184];
const SKELETONS = SKELETON_WIDTHS.map((width, index) => ({ key: index, width }));

/** Fades the placeholders out towards the text below them. */
function Fade() {
  const { weakest } = useTheme().tokens.colors.background.beige;
  return (
    <LinearGradient
      colors={[`${weakest}00`, `${weakest}CC`, weakest, weakest]}
      locations={[0, 0.8, 0.9, 1]}
      style={{ position: "absolute", left: 0, right: 0, bottom: 0, height: "28%", pointerEvents: "none" }}
    />
  );
}

interface UnfilledListProps {
  title: string;
  text: string;
  /** What the window's lower edge covers. */
  bottomInset: number;
  action: { label: string; loading?: boolean; onPress: () => void };
  /** Begins the test ids. */
  name: string;
}

/** In place of a list without rows: what there would be, and why there is nothing. */
export function UnfilledList({ title, text, bottomInset, action, name }: UnfilledListProps): ReactNode {
  const headerHeight = useHeaderHeight();
  return (
    <ScrollView className="flex-1 bg-beige-weakest" contentContainerClassName="grow">
      <View
        testID={`${name}.skeleton-list`}
        className="shrink grow basis-0 gap-4 overflow-hidden"
        style={{ paddingTop: headerHeight + 16 }}
      >
        {SKELETONS.map(({ key, width }) => (
          <SkeletonRow key={key} nameWidth={width} />
        ))}
        <Fade />
      </View>
      <ScreenFooter
        testID={`${name}.footer`}
        className="items-center gap-8 px-10"
        style={{ paddingBottom: bottomInset + 24 }}
      >
        <View className="max-w-[322px] gap-2">
          <Text
            variant="ppmoriTitle1High"
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
          >
            {title}
          </Text>
          <Text variant="ppmoriBody2Normal" className="text-center text-neutral-strong">
            {text}
          </Text>
        </View>
        <Button
          variant="secondary"
          size="lg"
          loading={action.loading}
          onPress={action.onPress}
          className="w-full max-w-[322px]"
        >
          <Text variant="ppmoriBody1High" className="text-center text-onsecondary-strongest">
            {action.label}
          </Text>
        </Button>
      </ScreenFooter>
    </ScrollView>
  );
}
