import { useLingui } from "@lingui/react/macro";
import { useLiveTranscribeSessionStoreContext } from "../session/session-provider";
import { useLiveTranscribeSettingsStore } from "../settings-store";
import { showUndoToast } from "./undo-toast";
import { useShakeListener } from "./use-shake-listener";

/** A shake wipes what the user has typed, and offers to bring it back. */
export function LiveTranscribeShakeToClearController() {
  const { t } = useLingui();
  const session = useLiveTranscribeSessionStoreContext();
  const enabled = useLiveTranscribeSettingsStore((settings) => settings.isShakeToClearEnabled);
  useShakeListener({
    enabled,
    onShake() {
      const { typedText, actions } = session.getState();
      if (!typedText) return;
      actions.clearUserInput();
      showUndoToast({
        label: t`Undo`,
        accessibilityLabel: t`Undo clear`,
        accessibilityHint: t`Restores the cleared message`,
        onUndo: actions.undoClear,
      });
    },
  });
  return null;
}
