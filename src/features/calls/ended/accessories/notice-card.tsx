import type { ReactNode } from "react";
import { Accordion } from "#/src/design-system/accordion";
import type { MavuIconName } from "#/src/design-system/icon";
import type { CallEndedAccessoryId } from "./types";

interface NoticeCardProps {
  id: CallEndedAccessoryId;
  variant: "error" | "brand";
  icon: MavuIconName;
  title: string;
  /** The control that folds the card. */
  testID?: string;
  children: ReactNode;
}

/** An accessory as a card, open until the user folds it. */
export const NoticeCard = ({ id, variant, icon, title, testID, children }: NoticeCardProps) => (
  <Accordion type="single" defaultValue={id} className="w-full">
    <Accordion.Item value={id} variant={variant}>
      <Accordion.Trigger testID={testID}>
        <Accordion.Icon name={icon} />
        <Accordion.Title>{title}</Accordion.Title>
      </Accordion.Trigger>
      <Accordion.Content>{children}</Accordion.Content>
    </Accordion.Item>
  </Accordion>
);
