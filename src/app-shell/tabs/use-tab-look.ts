import { useTheme } from "#/src/design-system/theme";

/** The colours of the tab bar and of the screens above it. */
export function useTabLook() {
  const { background, border, icon, text } = useTheme().tokens.colors;
  return {
    tint: icon.brand.strong,
    bar: background.beige.weakest,
    indicator: `${icon.brand.strong}1A`,
    divider: `${border.neutral.weaker}80`,
    icon: { default: icon.neutral.strongest, selected: icon.brand.strong },
    label: { default: text.neutral.strongest, selected: text.brand.strong },
    screens: {
      "beige-weakest": background.beige.weakest,
      "neutral-strongest": background.neutral.strongest,
    },
  };
}
