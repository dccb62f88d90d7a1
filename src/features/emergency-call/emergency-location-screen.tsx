import { View } from "react-native";
import { BottomSheetContentView } from "#/src/design-system/bottom-sheet-content";
import { cn } from "#/src/design-system/cn";
import { E911EmergencyLocationActions } from "./actions";
import { E911EmergencyLocationBody } from "./body";
import { E911EmergencyLocationProvider, useE911EmergencyLocation } from "./provider";
import { E911EmergencyLocationTitle } from "./title";
import type { EmergencyCallRequest } from "./use-e911-emergency-location-controller";

const CONFIRM_PADDING = { androidPadding: 16, defaultPadding: 20 };
const EDIT_PADDING = { androidPadding: 8, defaultPadding: 0 };

function E911EmergencyLocationFrame() {
  const isEditing = useE911EmergencyLocation().state.mode === "edit";
  return (
    <BottomSheetContentView
      {...(isEditing ? EDIT_PADDING : CONFIRM_PADDING)}
      className="overflow-hidden rounded-t-[32px] px-4 pt-8"
    >
      <E911EmergencyLocationTitle />
      <View className={cn(isEditing ? "pt-6" : "pt-2")}>
        <E911EmergencyLocationBody />
      </View>
      <E911EmergencyLocationActions />
    </BottomSheetContentView>
  );
}

/** Asks for the address when 911 is added to a running call. */
export const E911EmergencyLocationQuestion = (request: EmergencyCallRequest) => (
  <E911EmergencyLocationProvider {...request}>
    <E911EmergencyLocationFrame />
  </E911EmergencyLocationProvider>
);

/** Opens before a 911 call: shows the address that is sent with it, and lets the user choose another one. */
export const E911EmergencyLocationScreen = () => (
  <E911EmergencyLocationProvider>
    <E911EmergencyLocationFrame />
  </E911EmergencyLocationProvider>
);
