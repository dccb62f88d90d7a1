import { Stack } from "expo-router";

export const unstable_settings = { initialRouteName: "feedback" };

export default function DeleteAccountLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
