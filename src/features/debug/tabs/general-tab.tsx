/*
 * Gathers general debug controls: the theme preference, overrides for the live transcribe overlay
 * and analytics, JWT actions and a promotion preview. The theme lives in the appearance store,
 * while the override sections read and write the debug store under their own panel id. The tab
 * keeps no local state, so what it shows follows those stores.
 */
import { View } from "react-native";
import { ANALYTICS_DEBUG_CONTROLS, ANALYTICS_DEBUG_PANEL_ID } from "#/src/analytics/debug-config";
import { getJwt } from "#/src/api/jwt-cache";
import type { ThemePreference } from "#/src/design-system/theme";
import {
  DEFAULT_OVERLAY_POSITION,
  DEFAULT_OVERLAY_VARIANT,
  LT_OVERLAY_PANEL_ID,
  OVERLAY_POSITIONS,
  OVERLAY_VARIANTS,
} from "#/src/features/live-transcribe";
import { showRebrandPromotionDebugPreview } from "#/src/features/promotions";
import { appearanceActions, useAppearanceStore } from "#/src/features/settings";
import { type DebugControl, debugActions, useDebugStore } from "#/src/foundation/debug";
import { authClient } from "#/src/services/auth/auth-client";
import { DebugControls } from "../controls/debug-controls";
import { DebugActionButton, DebugPage, DebugPill, DebugSection } from "../kit";

/**
 * One shared object stands in for a panel without overrides, so DebugControls gets the same
 * reference on successive renders instead of a fresh {}. Nothing may write to it, since both
 * override sections can be using it.
 */
const NOTHING_STORED = {};

const PREFERENCES: readonly { value: ThemePreference; label: string }[] = [
  { value: "system", label: "System" },
  { value: "light", label: "Light" },
  { value: "dark", label: "Dark" },
];

/**
 * Each key is the name its override is stored under within the overlay's panel, so renaming one
 * here leaves values saved under the old name unread by this control.
 */
const OVERLAY_CONTROLS: readonly DebugControl[] = [
  {
    key: "position",
    label: "LT Button Position",
    type: "picker",
    options: OVERLAY_POSITIONS,
    defaultValue: DEFAULT_OVERLAY_POSITION,
  },
  {
    key: "variant",
    label: "LT Button Variant",
    type: "picker",
    options: OVERLAY_VARIANTS,
    defaultValue: DEFAULT_OVERLAY_VARIANT,
  },
];

interface OverridesProps {
  title: string;
  panelId: string;
  controls: readonly DebugControl[];
}

/**
 * Passes along only what has been stored, with no defaults merged in; those travel separately in
 * the controls. A change is written under panelId and then key, which keeps equal keys in two
 * panels apart.
 */
function Overrides({ title, panelId, controls }: OverridesProps) {
  const values = useDebugStore((state) => state.overrides[panelId]) ?? NOTHING_STORED;
  return (
    <DebugSection title={title}>
      <DebugControls
        controls={controls}
        values={values}
        onValueChange={(key, value) => debugActions.setOverride(panelId, key, value)}
      />
    </DebugSection>
  );
}

/** The token itself is neither shown nor logged. */
async function fetchNewToken() {
  const { error } = await authClient.token();
  if (error) console.error("[JWT fetch] Failed:", error.message);
}

/**
 * The preview is started 250 ms after the panel is told to close, so the two don't begin at the
 * same moment. The wait is a fixed time and doesn't listen for the end of the closing.
 */
const SHEET_CLOSING_MS = 250;

function showRebrandPromotion() {
  debugActions.setPanelOpen(false);
  setTimeout(showRebrandPromotionDebugPreview, SHEET_CLOSING_MS);
}

export function DebugGeneralTab() {
  const preference = useAppearanceStore((state) => state.preference);
  return (
    <DebugPage>
      <DebugSection title="Appearance">
        <View className="flex-row flex-wrap gap-2">
          {PREFERENCES.map(({ value, label }) => (
            <DebugPill
              key={value}
              label={label}
              isSelected={value === preference}
              onPress={() => appearanceActions.setPreference(value)}
            />
          ))}
        </View>
      </DebugSection>
      <Overrides title="Live Transcribe Overlay" panelId={LT_OVERLAY_PANEL_ID} controls={OVERLAY_CONTROLS} />
      <Overrides title="Analytics" panelId={ANALYTICS_DEBUG_PANEL_ID} controls={ANALYTICS_DEBUG_CONTROLS} />
      <DebugSection title="Auth & Debug">
        <DebugActionButton label="Print Cached JWT" onPress={getJwt} />
        <DebugActionButton label="Fetch & Print New JWT" onPress={fetchNewToken} />
      </DebugSection>
      <DebugSection title="Promotions">
        <DebugActionButton label="Show Quendo → Mavu Modal" onPress={showRebrandPromotion} />
      </DebugSection>
    </DebugPage>
  );
}
