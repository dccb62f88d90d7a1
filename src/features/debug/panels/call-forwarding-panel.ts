/*
 * Puts the call forwarding mocks and shortcuts to its failure screens on one debug panel. Panel
 * id, keys and options come from the feature itself, so that both sides use the same names. The
 * pickers and the toggle only hold a choice; the actions leave the sheet and navigate.
 */
import { type Href, router } from "expo-router";
import {
  CALL_FORWARDING_DEBUG_PANEL_ID,
  CALL_FORWARDING_SKIP_ACTIVATE_COMMAND_MOCK_KEY,
  CALL_FORWARDING_TROUBLESHOOT_ACTION_MOCK_OPTIONS,
  CALL_FORWARDING_TROUBLESHOOT_RESET_MOCK_KEY,
  CALL_FORWARDING_VERIFICATION_MOCK_KEY,
  CALL_FORWARDING_VERIFICATION_MOCK_OPTIONS,
  CALL_FORWARDING_VERIFY_CONNECTION_MOCK_KEY,
  CALL_FORWARDING_VERIFY_CONNECTION_MOCK_OPTIONS,
} from "#/src/features/call-forwarding";
import { type DebugControl, type DebugPanel, debugActions } from "#/src/foundation/debug";

/**
 * All three pickers start at "Off", so the options passed in have to include that text for it to
 * be chosen again.
 */
const mock = (key: string, label: string, options: readonly string[]): DebugControl => ({
  key,
  label,
  type: "picker",
  options,
  defaultValue: "Off",
});

/**
 * Gives back a handler, so building the panel navigates nowhere; that waits for the press. The
 * sheet is closed first, so that it doesn't lie over the new screen. A plain path will do as href,
 * or an object where the screen takes params, as the call failure one does with number "611".
 */
const open = (href: Href) => () => {
  debugActions.setPanelOpen(false);
  router.navigate(href);
};

export const callForwardingPanel: DebugPanel = {
  id: CALL_FORWARDING_DEBUG_PANEL_ID,
  label: "Call forwarding",
  controls: [
    mock(
      CALL_FORWARDING_VERIFICATION_MOCK_KEY,
      "Verification mock",
      CALL_FORWARDING_VERIFICATION_MOCK_OPTIONS,
    ),
    mock(
      CALL_FORWARDING_VERIFY_CONNECTION_MOCK_KEY,
      "Verify connection mock",
      CALL_FORWARDING_VERIFY_CONNECTION_MOCK_OPTIONS,
    ),
    {
      key: CALL_FORWARDING_SKIP_ACTIVATE_COMMAND_MOCK_KEY,
      label: "Skip Activate command",
      type: "toggle",
      defaultValue: false,
    },
    mock(
      CALL_FORWARDING_TROUBLESHOOT_RESET_MOCK_KEY,
      "Troubleshoot reset mock",
      CALL_FORWARDING_TROUBLESHOOT_ACTION_MOCK_OPTIONS,
    ),
  ],
  actions: [
    { label: "Open Failure screen", onPress: open("/call-forwarding/failure") },
    { label: "Open Not Linked screen", onPress: open("/call-forwarding/failure/not-linked") },
    { label: "Open No Longer Linked screen", onPress: open("/call-forwarding/failure/no-longer-linked") },
    {
      label: "Open Call Failure screen",
      onPress: open({ pathname: "/call-forwarding/failure/call-failure", params: { number: "611" } }),
    },
  ],
};
