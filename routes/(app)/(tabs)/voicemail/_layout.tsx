import { Stack } from "expo-router";

export default function VoicemailLayout() {
  return <Stack screenOptions={{ headerShown: false }} />;
}
