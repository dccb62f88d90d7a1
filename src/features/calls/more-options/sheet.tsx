import { View } from "react-native";
import { CallMoreOptionsBottomSheet } from "./bottom-sheet";
import { CallMoreOptionsSheetContent } from "./sheet-content";
import { useCallMoreOptionsSheet } from "./sheet-context";

/** Where the options stand on the call screen: while they are open, nothing below can be touched. */
export function CallMoreOptionsSheet() {
  const { isOpen } = useCallMoreOptionsSheet();
  return (
    <View className="absolute inset-0" style={{ pointerEvents: isOpen ? "auto" : "none" }}>
      <CallMoreOptionsBottomSheet>
        <CallMoreOptionsSheetContent />
      </CallMoreOptionsBottomSheet>
    </View>
  );
}
