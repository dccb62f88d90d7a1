import type { ReactNode } from "react";
import type { MavuIconName } from "#/src/design-system/icon";
import type { CallMoreOptionsRouteName } from "./routes";
import { CallMoreOptionsSheetContent } from "./sheet-content";
import { useCallMoreOptionsSheet } from "./sheet-context";

const { Row } = CallMoreOptionsSheetContent;

interface LinkRowProps {
  icon: MavuIconName;
  label: string;
  accessibilityHint: string;
  route: CallMoreOptionsRouteName;
  /** What stands before the chevron. */
  children?: ReactNode;
}

/** Leads to another page of the sheet. */
export function LinkRow({ icon, label, accessibilityHint, route, children }: LinkRowProps) {
  const { navigate } = useCallMoreOptionsSheet();
  return (
    <Row accessibilityLabel={label} accessibilityHint={accessibilityHint} onPress={() => navigate(route)}>
      <Row.Leading>
        <Row.Icon name={icon} />
        <Row.Label>{label}</Row.Label>
      </Row.Leading>
      <Row.Trailing>
        {children}
        <Row.Chevron />
      </Row.Trailing>
    </Row>
  );
}
