import type { NativeStackNavigationOptions } from "expo-router";
import { HeaderTitleText } from "#/src/design-system/header";
import { formSheet } from "#/src/design-system/stack";
import type { ThemeTokens } from "#/src/design-system/tokens/types";

interface ComplianceSheet {
  fontScale?: number;
  iosCompactDetent?: boolean;
}

/** A fraction of the screen that leaves larger texts more room. */
export const getCompactDetent = (fontScale = 1): number =>
  Math.min(0.55, 0.41 + Math.max(0, fontScale - 1) * 0.08);

/** A sheet that asks for an answer: only its own buttons close it. */
export function createComplianceStackScreenOptions(
  { colors, radius, typography }: ThemeTokens,
  { fontScale, iosCompactDetent = false }: ComplianceSheet = {},
  overrides: NativeStackNavigationOptions = {},
): NativeStackNavigationOptions {
  const background = colors.miscellaneous.sheet.background.neutral;
  const { fontFamily, fontSize } = typography.ppmoriBody2High;
  return formSheet({
    gestureEnabled: false,
    headerBackVisible: false,
    headerLargeTitleEnabled: false,
    headerShadowVisible: false,
    headerTitle: HeaderTitleText,
    headerTitleAlign: "center",
    headerTitleStyle: { color: colors.text.neutral.strongest, fontFamily, fontSize },
    headerStyle: { backgroundColor: background },
    contentStyle: { backgroundColor: background },
    sheetAllowedDetents: iosCompactDetent ? [getCompactDetent(fontScale)] : "fitToContents",
    sheetCornerRadius: radius["3xl"],
    sheetExpandsWhenScrolledToEdge: false,
    sheetGrabberVisible: true,
    ...overrides,
  });
}
