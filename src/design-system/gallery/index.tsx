/*
 * Puts the typography section on a padded, scrolling page inside the theme provider, which has to
 * enclose whatever reads the theme.
 */
import { ScrollView } from "react-native";
import { MavuThemeProvider } from "../theme";
import TypographySection from "./typography";

export function Gallery() {
  return (
    <MavuThemeProvider>
      <ScrollView className="flex-1 bg-beige-weakest" contentContainerClassName="gap-5 p-5">
        <TypographySection />
      </ScrollView>
    </MavuThemeProvider>
  );
}
