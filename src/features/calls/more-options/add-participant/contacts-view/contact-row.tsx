import { Pressable, View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import type { ContactPhone } from "#/src/platform/contacts";
import type { ListedContact } from "#/src/services/contacts/address-list";
import { fill } from "../../../screen/fill";
import type { AddParticipantContactsStrings } from "./contract";

const NAME_MAX_FONT_SIZE = 24;
const NUMBER_MAX_FONT_SIZE = 20;
const HEAD = "min-h-14 min-w-0 flex-1 flex-row items-center gap-3 rounded-xl py-1";

/** Large text wraps between the label and the number, never within the number. */
const PhoneText = ({ phone, className }: { phone: ContactPhone; className?: string }) => (
  <View className={cn("flex-row flex-wrap gap-x-1.5", className)}>
    {[phone.label, formatForDisplay(phone.value)].filter(Boolean).map((text) => (
      <Text
        key={text}
        variant="footnoteNormal"
        maxFontSize={NUMBER_MAX_FONT_SIZE}
        className="text-neutral-strong"
      >
        {text}
      </Text>
    ))}
  </View>
);

interface PhoneChoiceProps {
  phone: ContactPhone;
  isSelected: boolean;
  selectedLabel: string;
  onSelect: () => void;
}

const PhoneChoice = ({ phone, isSelected, selectedLabel, onSelect }: PhoneChoiceProps) => (
  <Pressable
    role="radio"
    aria-checked={isSelected}
    onPress={onSelect}
    className="min-h-11 flex-row items-center gap-2 rounded-xl py-1 pr-2 pl-13 active:bg-neutral-weak"
  >
    <PhoneText phone={phone} className="flex-1" />
    {isSelected ? (
      <>
        <Text variant="caption1High" maxFontSize={18} className="text-brand-strong">
          {selectedLabel}
        </Text>
        <MavuIcon name="check" size={20} className="text-icon-brand-strong" />
      </>
    ) : null}
  </Pressable>
);

interface ContactRowProps {
  contact: ListedContact;
  /** The number that would be called. */
  phone: ContactPhone;
  isOpen: boolean;
  strings: AddParticipantContactsStrings;
  onToggle: () => void;
  onSelectPhone: (phone: ContactPhone) => void;
  onCall: () => void;
}

/** One tap calls; a tap on somebody with several numbers offers the others. */
export function ContactRow({
  contact,
  phone,
  isOpen,
  strings,
  onToggle,
  onSelectPhone,
  onCall,
}: ContactRowProps) {
  const name = contact.displayName || strings.noName;
  const hasChoice = contact.phones.length > 1;
  const who = (
    <>
      <Avatar name={contact.displayName} src={contact.imageUri} />
      <View className="min-w-0 flex-1">
        <Text
          variant="body2High"
          maxFontSize={NAME_MAX_FONT_SIZE}
          numberOfLines={2}
          className="text-neutral-strongest"
        >
          {name}
        </Text>
        <PhoneText phone={phone} />
      </View>
    </>
  );
  return (
    <View className="py-1">
      <View className="flex-row items-center gap-2">
        {hasChoice ? (
          <Pressable
            role="button"
            aria-expanded={isOpen}
            onPress={onToggle}
            className={cn(HEAD, "active:bg-neutral-weak")}
          >
            {who}
            <MavuIcon
              name="chevron-down"
              size={20}
              className={cn("text-icon-neutral-weak", isOpen && "rotate-180")}
            />
          </Pressable>
        ) : (
          <View accessible className={HEAD}>
            {who}
          </View>
        )}
        <Button
          variant="neutral"
          accessibilityLabel={fill(strings.callContactAccessibilityLabelTemplate, { name })}
          onPress={onCall}
        >
          <MavuIcon name="phone-filled" size={18} className="text-success-stronger" />
          <Text variant="subheadingHigh" maxFontSize={18}>
            {strings.call}
          </Text>
        </Button>
      </View>
      {isOpen ? (
        <View role="radiogroup" aria-label={name}>
          {contact.phones.map((choice) => (
            <PhoneChoice
              key={choice.value}
              phone={choice}
              isSelected={choice === phone}
              selectedLabel={strings.selected}
              onSelect={() => onSelectPhone(choice)}
            />
          ))}
        </View>
      ) : null}
    </View>
  );
}
