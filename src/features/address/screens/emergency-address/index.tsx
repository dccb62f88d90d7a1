/*
 * Puts the emergency address form into a modal bottom sheet and ties the sheet's life to that of
 * the editor. The editor is created beside the sheet and handed to the screen inside it. Closing
 * runs from the editor through the sheet's hide animation to the parent, which then sets visible
 * to false.
 */
import { useLingui } from "@lingui/react/macro";
import { useRef, useState } from "react";
import { View } from "react-native";
import { ModalBottomSheet, type ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { useWindowSize } from "#/src/platform/window";
import { EmergencyAddressScreen } from "./emergency-address-screen";
import { useEmergencyAddressController } from "./use-emergency-address-controller";

const SHEET_SHARE_OF_SCREEN = 0.9;

interface EmergencyAddressSheetProps {
  visible: boolean;
  onVisibleChange: (visible: boolean) => void;
}

/** The editor of the registered emergency address; only its own controls close it. */
export const EmergencyAddressSheet = ({ visible, onVisibleChange }: EmergencyAddressSheetProps) =>
  visible ? <OpenSheet onClosed={() => onVisibleChange(false)} /> : <View pointerEvents="none" />;

/**
 * Mounted only while the sheet is visible, so each opening gets a new editor with empty fields.
 */
function OpenSheet({ onClosed }: { onClosed: () => void }) {
  const { t } = useLingui();
  // Read out here and handed to the provider inside the sheet, so that the form has the colour
  // scheme of the screen behind it.
  const { colorScheme } = useTheme();
  const { height } = useWindowSize();
  const sheet = useRef<ModalBottomSheetHandle>(null);
  // Holds back both the automatic focus and the close button until the sheet has come to rest.
  const [isExpanded, setExpanded] = useState(false);
  // Not inside the sheet: a call in front closes its window, and with it what the user has typed would be lost.
  const editor = useEmergencyAddressController({
    autoFocusEnabled: isExpanded,
    // The order matters: onClosed unmounts the sheet, so calling it before hide has finished would
    // cut the animation short. Callers may await this to know that the sheet is gone.
    onDismiss: async () => {
      await sheet.current?.hide();
      onClosed();
    },
  });
  return (
    <ModalBottomSheet
      ref={sheet}
      accessibilityLabel={t`Emergency address`}
      dragHandle={false}
      gesturesEnabled={false}
      skipPartiallyExpanded
      dismissOnBackPress={false}
      dismissOnOutsidePress={false}
      contentHeight={height * SHEET_SHARE_OF_SCREEN}
      onStateChange={(state) => setExpanded(state === "expanded")}
      onDismissRequest={onClosed}
    >
      <MavuThemeProvider preference={colorScheme}>
        <EmergencyAddressScreen editor={editor} closeReady={isExpanded} />
      </MavuThemeProvider>
    </ModalBottomSheet>
  );
}
