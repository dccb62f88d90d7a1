import { useLingui } from "@lingui/react/macro";
import { AnchoredMenu } from "#/src/design-system/dropdown-menu";
import { chooseTextAction, useTextActionMenuStore } from "./text-action-menu-store";

const USUAL_WIDTH = 112;

/** The app's own menu: Android's opens only over existing text, and never in a field that hides its cursor. */
export function TextActionMenuHost() {
  const { t } = useLingui();
  const request = useTextActionMenuStore((state) => state.request);
  if (!request) return null;
  const { anchor, actions } = request;
  const labels = { copy: t`Copy`, paste: t`Paste` };
  return (
    <AnchoredMenu
      testID="text-action-menu"
      anchor={{ ...anchor, x: anchor.x + (anchor.width - USUAL_WIDTH) / 2 }}
      onDismissRequest={() => chooseTextAction()}
      items={actions.map((action) => ({ text: labels[action], onPress: () => chooseTextAction(action) }))}
    />
  );
}
