/** Loading this module registers the debug panels, the recents flag and the tabs of the debug sheet, in this order. */
import { deleteAccountPanel } from "#/src/features/account";
import { RECENTS_FLAGS } from "#/src/features/recents";
import { registerDebugPanel, registerFeatureFlag } from "#/src/foundation/debug";
import { analyticsPanel, callPanel, compliancePanel, contactsPanel } from "./panels/account-panels";
import { callForwardingPanel } from "./panels/call-forwarding-panel";
import {
  liveTranscribePanel,
  recentsPanel,
  scamDetectionPanel,
  settingsPanel,
  supportPanel,
  voicemailPanel,
} from "./panels/feature-panels";
import { locationPanel } from "./panels/location-panel";
import { registerDebugTab } from "./sheet/tab-registry";
import { DEBUG_TABS } from "./tabs";

/**
 * The array order is the order of registration. A new panel has to be added here as well as
 * exported, or this module won't register it.
 */
const PANELS = [
  analyticsPanel,
  callPanel,
  callForwardingPanel,
  compliancePanel,
  contactsPanel,
  deleteAccountPanel,
  liveTranscribePanel,
  locationPanel,
  recentsPanel,
  scamDetectionPanel,
  settingsPanel,
  supportPanel,
  voicemailPanel,
];
// Runs as a side effect of the import, so the module must be loaded before the panels can be
// listed.
for (const panel of PANELS) registerDebugPanel(panel);

// The id comes from the recents feature, so the switch and its readers can share one name.
registerFeatureFlag({
  id: RECENTS_FLAGS.callButtonLayout,
  label: "Use call-button recents layout",
  description: "Switch recents back to row details + trailing call button.",
  defaultValue: false,
});

// Follows the order in DEBUG_TABS, which becomes the order of the pages; a tab whose id is already
// registered is skipped.
for (const tab of DEBUG_TABS) registerDebugTab(tab);
