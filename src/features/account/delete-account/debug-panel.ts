import type { DebugPanel } from "#/src/foundation/debug";

export const DELETE_ACCOUNT_DEBUG_PANEL_ID = "delete-account";

export const deleteAccountPanel: DebugPanel = {
  id: DELETE_ACCOUNT_DEBUG_PANEL_ID,
  label: "Delete account",
  controls: [
    {
      key: "showUnlinkNumberStep",
      label: "Show unlink-number step",
      type: "toggle",
      defaultValue: true,
    },
    {
      key: "fakeDeleteAccount",
      label: "Fake delete account (signs out instead of deleting account)",
      type: "toggle",
      defaultValue: false,
    },
  ],
};
