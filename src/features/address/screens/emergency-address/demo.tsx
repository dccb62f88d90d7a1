/*
 * Shows the emergency address sheet over the registered address, written out as text. The sheet
 * starts open, reports its closing through the shared visibility state, and the button opens it
 * again. The text comes from the user query, so it follows a saved address.
 */
import { useState } from "react";
import { View } from "react-native";
import { useGetUser } from "#/src/api/queries/user";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { formatEmergencyAddress } from "../../format-emergency-address";
import { EmergencyAddressSheet } from ".";

/** The editor by itself, over the registered address of whoever is signed in. */
export function EmergencyAddressDemo() {
  const [isVisible, setVisible] = useState(true);
  const address = useGetUser((user) => user.address).data;
  return (
    <View className="flex-1 justify-center gap-4 bg-beige-weakest p-4">
      <Text testID="registered-address">{formatEmergencyAddress(address)}</Text>
      <Button onPress={() => setVisible(true)}>
        <Text>Edit</Text>
      </Button>
      <EmergencyAddressSheet visible={isVisible} onVisibleChange={setVisible} />
    </View>
  );
}
