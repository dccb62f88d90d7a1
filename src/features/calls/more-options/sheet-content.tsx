import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useEffect, useRef } from "react";
import { View } from "react-native";
import { screenHasChanged } from "#/src/design-system/stray-presses";
import { accessibility } from "#/src/platform/accessibility";
import { BottomSheetHeader } from "./bottom-sheet-header";
import { Row, Section } from "./row";
import { useCallMoreOptionsSheet } from "./sheet-context";
import { useMoreOptionsTypographyStyles } from "./text-styles";

function CallMoreOptionsSheetContentHeader() {
  const { t, i18n } = useLingui();
  const { activeRouteConfig, navigate, dismiss } = useCallMoreOptionsSheet();
  const { title } = useMoreOptionsTypographyStyles();
  const { parent } = activeRouteConfig;
  return (
    <View className="z-10 bg-miscellaneous-sheet-background-base pb-2">
      <View className="mt-2 h-[5px] w-9 self-center rounded-full bg-border-neutral-stronger" />
      <BottomSheetHeader
        title={i18n._(activeRouteConfig.title)}
        titleAllowFontScaling={false}
        titleStyle={title}
        canGoBack={parent !== undefined}
        onBackPress={() => parent && navigate(parent)}
        onClosePress={dismiss}
        backAccessibilityLabel={t`Back`}
        backAccessibilityHint={t`Returns to the previous more options screen`}
        closeAccessibilityLabel={t`Close more options`}
        closeAccessibilityHint={t`Dismisses the more options sheet`}
      />
    </View>
  );
}

/** The frame of every page: the header, and the active route's page unless given another. */
function SheetContent({ children }: { children?: ReactNode }) {
  const { route, activeRouteConfig } = useCallMoreOptionsSheet();
  const { render: Page } = activeRouteConfig;
  const content = useRef<View>(null);
  const shownRoute = useRef(route);
  useEffect(() => {
    if (shownRoute.current === route) return;
    shownRoute.current = route;
    screenHasChanged();
    // The button that had the screen reader's focus disappeared with its page.
    accessibility.setFocus(content.current);
  }, [route]);
  return (
    <View ref={content} className="flex-1">
      <CallMoreOptionsSheetContentHeader />
      <View className="min-h-0 flex-1">{children ?? <Page />}</View>
    </View>
  );
}

SheetContent.displayName = "CallMoreOptionsSheetContent";

export const CallMoreOptionsSheetContent = Object.assign(SheetContent, { Section, Row });
