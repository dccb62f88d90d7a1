/*
 * Shows the debugger in a modal bottom sheet for as long as the debug store's open flag is set.
 * The flag decides whether the sheet is mounted at all, and both ways of closing end by clearing
 * it. The content gets the build facts and sits inside its own dark theme provider.
 */
import { useRef } from "react";
import { View } from "react-native";
import { ModalBottomSheet, type ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { APP_ENV } from "#/src/foundation/environment";
import { systemInfo } from "#/src/platform/device-info/system";
import { useWindowSize } from "#/src/platform/window";
import { DebugPanelContent } from "./debug-panel-content";

/**
 * A window 800 high gives content 720 high.
 */
const SHARE_OF_WINDOW = 0.9;

/**
 * Read once when the module loads, so each render passes on the same object.
 */
const buildInfo = {
  version: systemInfo.getAppVersion(),
  buildNumber: systemInfo.getBuildNumber(),
  env: APP_ENV,
  branch: systemInfo.getVersionBranch(),
};

const Handle = (
  <View className="pointer-events-none absolute top-1.5 z-10 h-1.5 w-15 self-center rounded-full bg-brand-strong-enabled" />
);

/** The developer's tools, always in the dark scheme to tell them from the app. */
export function DebugSheet() {
  const isOpen = useDebugStore((state) => state.panelOpen);
  const sheet = useRef<ModalBottomSheetHandle>(null);
  const { background } = useTheme().tokens.colors;
  const { height } = useWindowSize();
  // Closing unmounts the content along with its local state. The active tab index survives because
  // it lives in the store.
  if (!isOpen) return null;
  const close = () => debugActions.setPanelOpen(false);
  return (
    <ModalBottomSheet
      ref={sheet}
      testID="debug-sheet"
      skipPartiallyExpanded
      gesturesEnabled={false}
      dragHandle={Handle}
      containerColor={background.neutral.strongest}
      contentHeight={height * SHARE_OF_WINDOW}
      onDismissRequest={close}
    >
      <MavuThemeProvider preference="dark">
        <DebugPanelContent
          buildInfo={buildInfo}
          onDismiss={async () => {
            // The order matters: clearing the flag unmounts the sheet, so it has to wait until the
            // hide has finished, or the closing animation would be cut off.
            await sheet.current?.hide();
            close();
          }}
        />
      </MavuThemeProvider>
    </ModalBottomSheet>
  );
}
