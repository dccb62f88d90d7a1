/*
 * Frames the content of a consent sheet: it scrolls, keeps clear of the keyboard and the bottom
 * edge, and holds the sheet open during a request. The caller reports the request through
 * `isBusy`, which turns off the closing gesture and hides the grabber as well as holding the
 * screen.
 */
import { useQueryClient } from "@tanstack/react-query";
import { Stack } from "expo-router";
import type { ReactNode } from "react";
import { View } from "react-native";
import { useBottomSheetBottomPadding } from "#/src/design-system/bottom-sheet-content";
import { Text } from "#/src/design-system/text";
import { useHeldScreen } from "#/src/design-system/use-held-screen";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";

const CONSENT_SHEET_TOP_PADDING = 28;
const KEYBOARD_GAP = 24;

interface ConsentSheetProps {
  /** True while a request runs. The sheet can't be closed until it is answered. */
  isBusy: boolean;
  /** The parts get the test ids `${testID}-scroll` and `${testID}-content`. */
  testID: string;
  children: ReactNode;
}

export function ConsentSheet({ isBusy, testID, children }: ConsentSheetProps) {
  const paddingBottom = useBottomSheetBottomPadding();
  const queryClient = useQueryClient();
  // The callback asks the query client at the moment it is called, whereas `isBusy` is only as new
  // as the last render. The key matches by prefix, so any running mutation whose key starts with
  // "compliance" counts.
  useHeldScreen(isBusy, () => queryClient.isMutating({ mutationKey: ["compliance"] }) === 0);
  return (
    <>
      <Stack.Screen options={{ gestureEnabled: !isBusy, sheetGrabberVisible: !isBusy }} />
      <KeyboardAwareScrollView
        testID={`${testID}-scroll`}
        bottomOffset={KEYBOARD_GAP}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        alwaysBounceVertical={false}
        style={{ flexGrow: 0 }}
      >
        <View
          testID={`${testID}-content`}
          className="gap-6 px-6"
          style={{ paddingTop: CONSENT_SHEET_TOP_PADDING, paddingBottom }}
        >
          {children}
        </View>
      </KeyboardAwareScrollView>
    </>
  );
}

export const ConsentSheetTitle = ({ children }: { children: string }) => (
  <Text role="heading" variant="title3High" className="text-center text-neutral-strongest">
    {children}
  </Text>
);
