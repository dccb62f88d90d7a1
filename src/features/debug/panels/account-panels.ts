/*
 * Declares four panels of the debug sheet as plain data: controls that hold a choice, actions that
 * run something, and presets that fill in several values at once. What a control changes is up to
 * the code that reads its key, while the actions call analytics, permissions, the call error
 * handler and the compliance log directly.
 */
import { analytics } from "#/src/analytics/analytics";
import { ANALYTICS_DEBUG_CONTROLS, ANALYTICS_DEBUG_PANEL_ID } from "#/src/analytics/debug-config";
import { logAppsFlyerDebugPurchaseEvent } from "#/src/analytics/native-bridge";
import { ERROR_TO_UI_HANDLER_MAP, ValidationErrorCode } from "#/src/features/calls";
import { type DebugPanel, debugActions } from "#/src/foundation/debug";
import { permissionsActions } from "#/src/services/permissions";
import { logCallCompliance, logFirstUnsignedConsent } from "./call-compliance";

/**
 * Both the Facebook and the Firebase action send this one event through the common analytics
 * client. The timestamp helps to tell repeated presses apart.
 */
const sendTestEvent = () =>
  analytics.track("analytics_debug_event_received", { source: "debug_panel", timestamp_ms: Date.now() });

export const analyticsPanel: DebugPanel = {
  id: ANALYTICS_DEBUG_PANEL_ID,
  label: "Analytics",
  controls: ANALYTICS_DEBUG_CONTROLS,
  actions: [
    { label: "Prompt ATT Permission", onPress: () => permissionsActions.request("att") },
    { label: "Log AppsFlyer Purchase Event", onPress: () => logAppsFlyerDebugPurchaseEvent(1) },
    { label: "Log Facebook Test Event", onPress: sendTestEvent },
    { label: "Log Firebase Test Event", onPress: sendTestEvent },
  ],
};

/**
 * The sheet is closed first, so that it doesn't cover what the handler shows. With no handler in
 * the map for this code, closing is all that happens.
 */
function showMicrophonePermissionBlocker() {
  debugActions.setPanelOpen(false);
  ERROR_TO_UI_HANDLER_MAP[ValidationErrorCode.MicrophonePermissionDenied]?.();
}

export const callPanel: DebugPanel = {
  id: "call",
  label: "Call",
  controls: [],
  actions: [{ label: "Show mic permission blocker", onPress: showMicrophonePermissionBlocker }],
};

/**
 * Both outcomes are seen in the log alone. The empty catch keeps a failed request from becoming an
 * unhandled rejection; the press then shows nothing.
 */
export const compliancePanel: DebugPanel = {
  id: "compliance",
  label: "Compliance",
  controls: [],
  actions: [
    { label: "Log first unsigned consent", onPress: () => logFirstUnsignedConsent().catch(() => {}) },
    { label: "Run pre-call check", onPress: () => logCallCompliance().catch(() => {}) },
  ],
};

/**
 * Presets write the same keys as the controls, so a picker's value has to match one of its options
 * letter for letter, such as "First Call" for promotionMock. forceSegment has no control here and
 * is set by presets alone. The two Full List presets differ in useMockFavorites and name no other
 * key.
 */
export const contactsPanel: DebugPanel = {
  id: "contacts",
  label: "Contacts",
  controls: [
    { key: "useMockFavorites", label: "Mock favorites", type: "toggle" },
    {
      key: "providerListMock",
      label: "Provider list mock",
      type: "picker",
      options: ["Off", "Loading", "Error"],
      defaultValue: "Off",
    },
    {
      key: "promotionMock",
      label: "Promotion mock",
      type: "picker",
      options: ["Off", "First Call", "Call Failed"],
      defaultValue: "Off",
    },
    { key: "forceEmptyContacts", label: "Empty contacts", type: "toggle" },
  ],
  presets: [
    {
      label: "Service Providers: Loading",
      values: { forceSegment: "providers", providerListMock: "Loading" },
    },
    { label: "Service Providers: Error", values: { forceSegment: "providers", providerListMock: "Error" } },
    { label: "Full List + Favorites", values: { useMockFavorites: true } },
    { label: "Full List Only", values: { useMockFavorites: false } },
    { label: "Promotion: First Call", values: { forceSegment: "contacts", promotionMock: "First Call" } },
    { label: "Promotion: Call Failed", values: { forceSegment: "contacts", promotionMock: "Call Failed" } },
    { label: "Empty: No contacts", values: { forceSegment: "contacts", forceEmptyContacts: true } },
  ],
};
