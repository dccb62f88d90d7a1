import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";

interface DialerContactMenuProps {
  onCreateNewContact: () => void;
  onAddToExistingContact: () => void;
}

export function DialerContactMenu({ onCreateNewContact, onAddToExistingContact }: DialerContactMenuProps) {
  const { t } = useLingui();
  const [expanded, setExpanded] = useState(false);
  const close = () => setExpanded(false);
  const closeAnd = (action: () => void) => () => {
    close();
    action();
  };
  return (
    <DropdownMenu
      expanded={expanded}
      onDismissRequest={close}
      items={[
        { text: t`Create New Contact`, onPress: closeAnd(onCreateNewContact) },
        { text: t`Add to existing Contact`, onPress: closeAnd(onAddToExistingContact) },
      ]}
    >
      <IconButton
        variant="naked"
        size="md"
        accessibilityLabel={t`Add Contact`}
        accessibilityHint={t`Opens contact options`}
        onPress={() => setExpanded(true)}
      >
        <MavuIcon name="add-contact" className="text-icon-neutral-strong" />
      </IconButton>
    </DropdownMenu>
  );
}
