import { useLingui } from "@lingui/react/macro";
import { type ReactNode, useEffect } from "react";
import { View } from "react-native";
import { ModalBottomSheet } from "#/src/design-system/modal-bottom-sheet";
import {
  OverlayWindow,
  type OverlayWindowProps,
  OverlayWindowToaster,
} from "#/src/design-system/overlay-window";
import { useTheme } from "#/src/design-system/theme";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { useWindowSize } from "#/src/platform/window";
import { useBannerHeight } from "../incoming/banner-room";
import { SecondCaller } from "../incoming/second-caller";
import { heightUnderOptions } from "./height-under-options";
import { useCallMoreOptionsSheet } from "./sheet-context";

const HEIGHT_SHARE = 0.8;
/** The height that the pages which open partially expanded need. */
const MIN_PARTIAL_HEIGHT = 400;

/** The keyboard belongs to the composer below, which asks for it again when the sheet closes. */
function ClosedKeyboard() {
  useEffect(dismissKeyboard, []);
  return null;
}

/** Shows a second caller and notices above the sheet. */
function WindowOfCall({ children, ...props }: OverlayWindowProps) {
  const offset = useBannerHeight() + 4;
  return (
    <OverlayWindow {...props}>
      {children}
      <View className="absolute inset-x-0 top-0">
        <SecondCaller />
      </View>
      <OverlayWindowToaster position="top-center" offset={offset} passingOnly />
    </OverlayWindow>
  );
}

export function CallMoreOptionsBottomSheet({ children }: { children?: ReactNode }) {
  const { i18n } = useLingui();
  const sheet = useCallMoreOptionsSheet();
  const { colors } = useTheme().tokens;
  const { height } = useWindowSize();
  if (!sheet.isOpen) return null;

  const { prefersExpanded = false, sheetGesturesEnabled = true } = sheet.activeRouteConfig;
  return (
    <ModalBottomSheet
      ref={sheet.sheetRef}
      window={WindowOfCall}
      onDismissRequest={sheet.dismiss}
      onStateChange={(state) => sheet.setSheetLayoutIntent(state === "expanded" ? "expanded" : "partial")}
      accessibilityLabel={i18n._(sheet.activeRouteConfig.title)}
      dragHandle={false}
      gesturesEnabled={sheetGesturesEnabled}
      containerColor={colors.miscellaneous.sheet.background.base}
      contentHeight={height * HEIGHT_SHARE}
      minPartialHeight={MIN_PARTIAL_HEIGHT}
      coveredHeight={heightUnderOptions}
    >
      <ClosedKeyboard />
      <View className="flex-1 px-3" style={{ paddingBottom: prefersExpanded ? 0 : 40 }}>
        {children}
      </View>
    </ModalBottomSheet>
  );
}
