import { Trans, useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { ScrollView, View } from "react-native";
import Animated, { SlideInDown } from "react-native-reanimated";
import { Button } from "#/src/design-system/button";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Input } from "#/src/design-system/input";
import { OverlayWindow } from "#/src/design-system/overlay-window";
import { Text } from "#/src/design-system/text";
import { useInsets } from "#/src/platform/window";
import { addressBookActions, type ContactDraft, findContact } from "./address-book-actions";
import { type ContactFormRequest, contactFormActions } from "./contact-form-store";
import type { ContactPhone } from "./contract";
import { deviceRegion } from "./device-region";
import { formatAsYouType, formatForDisplay } from "./phone-numbers";

const LABELS = ["Mobile", "Home", "Work"];
const EMPTY_PHONE: ContactPhone = { label: "Mobile", value: "" };

function draftOf(request: ContactFormRequest): ContactDraft {
  const contact = request.mode === "edit" ? findContact(request.contactId) : undefined;
  const given = request.mode === "create" ? request.phoneNumber : undefined;
  const value = given ? formatForDisplay(given, deviceRegion()) : "";
  if (!contact) {
    return { firstName: "", lastName: "", organizationName: "", phones: [{ ...EMPTY_PHONE, value }] };
  }
  return { ...contact, phones: contact.phones.length > 0 ? contact.phones : [EMPTY_PHONE] };
}

function save(request: ContactFormRequest, draft: ContactDraft) {
  const contact = { ...draft, phones: draft.phones.filter(({ value }) => value.trim()) };
  if (request.mode === "edit") addressBookActions.update(request.contactId, contact);
  else addressBookActions.add(contact);
  contactFormActions.close();
}

interface PhoneFieldProps {
  phone: ContactPhone;
  onChange: (phone: ContactPhone) => void;
}

function PhoneField({ phone, onChange }: PhoneFieldProps) {
  const { t } = useLingui();
  const [choosing, setChoosing] = useState(false);
  const labels = LABELS.includes(phone.label) ? LABELS : [phone.label, ...LABELS];
  return (
    <View className="flex-row items-center gap-2">
      <View className="min-w-0 flex-1">
        <Input>
          <Input.Text
            value={phone.value}
            onChangeText={(value) =>
              onChange({
                ...phone,
                // Formatting after a deletion would bring back the separator just deleted.
                value: value.length < phone.value.length ? value : formatAsYouType(value, deviceRegion()),
              })
            }
            placeholder={t`Phone`}
            accessibilityLabel={t`Phone`}
            keyboardType="phone-pad"
            clearable
          />
        </Input>
      </View>
      <DropdownMenu
        expanded={choosing}
        onDismissRequest={() => setChoosing(false)}
        items={labels.map((label) => ({
          text: label,
          onPress: () => {
            onChange({ ...phone, label });
            setChoosing(false);
          },
        }))}
      >
        <Button
          variant="grey"
          size="lg"
          className="min-w-30"
          accessibilityLabel={t`Label: ${phone.label}`}
          onPress={() => setChoosing(true)}
        >
          <Text>{phone.label}</Text>
          <MavuIcon name="chevron-down" size={16} className="text-icon-neutral-strong" />
        </Button>
      </DropdownMenu>
    </View>
  );
}

/** The phone's own form for a new contact or a change to one. */
export function ContactForm({ request }: { request: ContactFormRequest }) {
  const { t } = useLingui();
  const insets = useInsets();
  const [draft, setDraft] = useState(() => draftOf(request));
  const change = (changes: Partial<ContactDraft>) => setDraft({ ...draft, ...changes });
  const isEmpty =
    ![draft.firstName, draft.lastName, draft.organizationName].some((name) => name.trim()) &&
    !draft.phones.some(({ value }) => value.trim());

  const names = [
    { key: "firstName", label: t`First name` },
    { key: "lastName", label: t`Last name` },
    { key: "organizationName", label: t`Company` },
  ] as const;

  return (
    <OverlayWindow onBackPress={contactFormActions.close}>
      <Animated.View
        entering={SlideInDown.duration(250)}
        role="dialog"
        testID="contact-form"
        className="flex-1 bg-beige-weaker"
        style={{ paddingTop: insets.top, paddingBottom: insets.bottom }}
      >
        <View className="flex-row items-center gap-2 px-3 py-2">
          <IconButton variant="naked" accessibilityLabel={t`Close`} onPress={contactFormActions.close}>
            <MavuIcon name="x" className="text-icon-neutral-stronger" />
          </IconButton>
          <Text variant="title3High" accessibilityRole="header" className="flex-1 text-neutral-strongest">
            {request.mode === "edit" ? <Trans>Edit contact</Trans> : <Trans>Create contact</Trans>}
          </Text>
          <Button disabled={isEmpty} onPress={() => save(request, draft)}>
            <Text variant="body2High">
              <Trans>Save</Trans>
            </Text>
          </Button>
        </View>
        <ScrollView
          className="flex-1"
          contentContainerClassName="gap-3 px-5 py-4"
          keyboardShouldPersistTaps="handled"
        >
          <View className="mb-3 size-24 items-center justify-center self-center rounded-full bg-brand-weak-enabled">
            <MavuIcon name="user" size={44} className="text-icon-brand-strong" />
          </View>
          {names.map(({ key, label }) => (
            <Input key={key}>
              <Input.Text
                value={draft[key]}
                onChangeText={(value) => change({ [key]: value })}
                placeholder={label}
                accessibilityLabel={label}
                autoCapitalize="words"
              />
            </Input>
          ))}
          {draft.phones.map((phone, index) => (
            <PhoneField
              // biome-ignore lint/suspicious/noArrayIndexKey: numbers keep their places while they are edited
              key={index}
              phone={phone}
              onChange={(changed) =>
                change({ phones: draft.phones.map((other, at) => (at === index ? changed : other)) })
              }
            />
          ))}
          <Button
            variant="naked"
            className="self-start"
            onPress={() => change({ phones: [...draft.phones, EMPTY_PHONE] })}
          >
            <MavuIcon name="plus" size={20} className="text-icon-brand-strong" />
            <Text variant="body2High">
              <Trans>Add phone</Trans>
            </Text>
          </Button>
        </ScrollView>
      </Animated.View>
    </OverlayWindow>
  );
}
