import { Stack } from "expo-router";

export default function CallForwardingLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
