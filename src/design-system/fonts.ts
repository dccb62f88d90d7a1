import { useFonts } from "expo-font";

/** Every face is a family of its own: text styles name the family and never ask for a weight. */
const FAMILIES = {
  "PPMori-Regular": require("#/assets/fonts/Inter-Regular.ttf"),
  "PPMori-Semibold": require("#/assets/fonts/Inter-SemiBold.ttf"),
  "PPMori-Black": require("#/assets/fonts/Inter-ExtraBold.ttf"),
  "Inter-Regular": require("#/assets/fonts/Inter-Regular.ttf"),
  "Inter-Italic": require("#/assets/fonts/Inter-Italic.ttf"),
  "Inter-Medium": require("#/assets/fonts/Inter-Medium.ttf"),
  "Inter-SemiBold": require("#/assets/fonts/Inter-SemiBold.ttf"),
  "Inter-Bold": require("#/assets/fonts/Inter-Bold.ttf"),
  MavuIcons: require("#/assets/fonts/MavuIcons.ttf"),
  MavuWordmark: require("#/assets/fonts/MavuWordmark.ttf"),
};

/** True once texts and icons can be drawn; a font that fails to load leaves the phone's own in its place. */
export function useAppFonts(): boolean {
  const [loaded, error] = useFonts(FAMILIES);
  return loaded || error !== null;
}
