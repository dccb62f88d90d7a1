import { Stack } from "expo-router";

export default function CallForwardingTroubleshootLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
