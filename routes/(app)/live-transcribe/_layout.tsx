import { Stack } from "expo-router";

export default function TranscribeLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
