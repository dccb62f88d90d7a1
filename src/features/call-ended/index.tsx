// Stub: replaced by its owner.
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { type CallEntry, removeCallFromStore, useCallStore } from "#/src/features/calls";

export const CallEnded = ({ activeEntry }: { activeEntry: CallEntry }) => (
  <View className="flex-1 items-center justify-center gap-6">
    <Text>{activeEntry.otherSideNumber}</Text>
    <Button onPress={() => removeCallFromStore(useCallStore.getState().activeCallId ?? "")}>
      <Text>Dismiss</Text>
    </Button>
  </View>
);
