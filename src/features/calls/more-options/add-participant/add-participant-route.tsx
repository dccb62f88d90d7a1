import { useLingui } from "@lingui/react/macro";
import { usePermission } from "#/src/services/permissions";
import { LinkRow } from "../link-row";
import { CallMoreOptionsSheetContent } from "../sheet-content";

export function CallMoreOptionsAddParticipantRoute() {
  const { t } = useLingui();
  const { isAllowed } = usePermission("contacts");
  return (
    <CallMoreOptionsSheetContent.Section>
      {isAllowed ? (
        <LinkRow
          icon="contacts"
          label={t`Open contacts`}
          accessibilityHint={t`Shows contacts for adding a participant`}
          route="contacts"
        />
      ) : null}
      <LinkRow
        icon="dial"
        label={t`Open dialer`}
        accessibilityHint={t`Shows the dialer for adding a participant`}
        route="dialer"
      />
    </CallMoreOptionsSheetContent.Section>
  );
}
