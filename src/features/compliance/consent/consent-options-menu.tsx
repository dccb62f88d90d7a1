/*
 * Gives a screen's header an ellipsis button that opens a menu of actions on a signed consent. The
 * hook returns only a render function for the header; the component which that function renders
 * holds the open state. The actions themselves belong to the caller.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { useTheme } from "#/src/design-system/theme";

interface ConsentOptions {
  showEditSignature: boolean;
  onEmailCopy: () => void;
  onPaperCopy: () => void;
  onEditSignature: () => void;
  onWithdrawConsent: () => void;
}

function ConsentOptionsMenu(options: ConsentOptions) {
  const { t } = useLingui();
  const { text } = useTheme().tokens.colors;
  const [isOpen, setOpen] = useState(false);
  const item = (label: string, onPress: () => void, color = text.neutral.strong) => ({
    text: label,
    color,
    // Closes the menu before it runs the action, so that the menu doesn't stay open over the sheet
    // to which an action may navigate.
    onPress() {
      setOpen(false);
      onPress();
    },
  });
  return (
    <DropdownMenu
      expanded={isOpen}
      onDismissRequest={() => setOpen(false)}
      items={[
        item(t`Request an email copy`, options.onEmailCopy),
        item(t`Order a paper copy`, options.onPaperCopy),
        ...(options.showEditSignature ? [item(t`Edit my signature`, options.onEditSignature)] : []),
        item(t`Withdraw my consent`, options.onWithdrawConsent, text.danger.strong),
      ]}
    >
      <IconButton variant="grey" aria-label={t`Options`} onPress={() => setOpen(true)}>
        <MavuIcon name="ellipsis" size={36} className="text-neutral-strong" />
      </IconButton>
    </DropdownMenu>
  );
}

/**
 * Uses no hook itself. The function closes over the options of this render, so the caller passes
 * the new one to its header each time.
 */
export const useConsentOptionsMenu = (options: ConsentOptions) => ({
  headerRight: () => <ConsentOptionsMenu {...options} />,
});
