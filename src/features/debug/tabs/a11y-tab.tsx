/*
 * Displays the accessibility settings as the app's own store holds them, with the font scale from
 * the window hook beside them. Nothing can be changed here; the rows redraw when the store or the
 * scale does. A scale of 1.005 reads as 1.01x.
 */
import { useAccessibilityStore } from "#/src/foundation/accessibility-store";
import { useFontScale } from "#/src/platform/window";
import { DebugPage, DebugRow, DebugSection, yesOrNo } from "../kit";

/**
 * Word and colour both follow the same boolean. The font scale isn't a yes or no, so it uses
 * DebugRow directly.
 */
const SettingRow = ({ label, value }: { label: string; value: boolean }) => (
  <DebugRow
    label={label}
    value={yesOrNo(value)}
    valueClassName={value ? "text-success-strong" : "text-neutral-weak"}
  />
);

/** Two decimals, with a tie going up, where `toFixed` alone follows the number's binary form. */
const formatScale = (scale: number) => `${(Math.round(scale * 100 + 1e-9) / 100).toFixed(2)}x`;

/** What the app believes of the phone's accessibility settings. */
export function DebugA11yTab() {
  // Called without a selector, so a change to any field of this store renders the tab again.
  const { isScreenReaderEnabled, reduceMotion, grayscale, android } = useAccessibilityStore();
  return (
    <DebugPage>
      <DebugSection title="Accessibility">
        <SettingRow label="Screen Reader" value={isScreenReaderEnabled} />
        <SettingRow label="Reduce Motion" value={reduceMotion} />
        <SettingRow label="Grayscale" value={grayscale} />
        <DebugRow label="Font Scale" value={formatScale(useFontScale())} />
      </DebugSection>
      <DebugSection title="Android">
        <SettingRow label="High Text Contrast" value={android.highTextContrast} />
      </DebugSection>
    </DebugPage>
  );
}
