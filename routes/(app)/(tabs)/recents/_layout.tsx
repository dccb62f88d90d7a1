import { Stack } from "expo-router";

export default function RecentsLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
