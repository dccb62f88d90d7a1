import { useDeferredValue, useState } from "react";
import { FlatList, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { SearchBar } from "#/src/design-system/search-bar";
import { Text } from "#/src/design-system/text";
import type { ContactPhone } from "#/src/platform/contacts";
import { useAddressBookStore } from "#/src/platform/contacts/address-book";
import {
  type ListedContact,
  listCallableContacts,
  search as searchContacts,
} from "#/src/services/contacts/address-list";
import { ContactRow } from "./contact-row";
import type { MavuAddParticipantContactsViewProps } from "./contract";

interface Choice {
  contactId: string;
  phone?: ContactPhone;
}

const useCallableContacts = () => listCallableContacts(useAddressBookStore((book) => book.contacts));

export function AddParticipantContactsView({
  strings,
  style,
  onCallContact,
  onDialInstead,
  onRequestExpand,
}: MavuAddParticipantContactsViewProps) {
  const contacts = useCallableContacts();
  const [search, setSearch] = useState("");
  const query = useDeferredValue(search.trim());
  /** The contact whose numbers are listed, and the number chosen among them. */
  const [choice, setChoice] = useState<Choice>();

  const changeSearch = (text: string) => {
    // The keyboard needs the room.
    if (!search) onRequestExpand();
    setSearch(text);
  };

  const renderContact = ({ item: contact }: { item: ListedContact }) => {
    const isOpen = contact.id === choice?.contactId;
    const phone = (isOpen && choice.phone) || contact.phones[0];
    if (!phone) return null;
    const { id, displayName } = contact;
    return (
      <ContactRow
        contact={contact}
        phone={phone}
        isOpen={isOpen}
        strings={strings}
        onToggle={() => setChoice(isOpen ? undefined : { contactId: id })}
        onSelectPhone={(chosen) => setChoice({ contactId: id, phone: chosen })}
        onCall={() => onCallContact({ phoneNumber: phone.value, contact: { id, displayName } })}
      />
    );
  };

  return (
    <View className="gap-2" style={style}>
      <SearchBar
        value={search}
        onChangeText={changeSearch}
        placeholder={strings.search}
        accessibilityLabel={strings.search}
        clearAccessibilityLabel={strings.clearSearch}
        cancelLabel={strings.cancel}
        className="bg-neutral-weak"
      />
      <Button variant="naked" className="self-start px-2" onPress={onDialInstead}>
        <MavuIcon name="dial" size={20} className="text-brand-strong" />
        <Text variant="body2High" maxFontSize={22}>
          {strings.dialInstead}
        </Text>
      </Button>
      <FlatList
        data={searchContacts(contacts, query)}
        keyExtractor={({ id }) => id}
        renderItem={renderContact}
        extraData={choice}
        keyboardShouldPersistTaps="handled"
        showsVerticalScrollIndicator={false}
        className="min-h-0 flex-1"
        contentContainerClassName="pb-3"
        ListEmptyComponent={
          query ? (
            <Text accessibilityLiveRegion="polite" className="py-8 text-center text-neutral-strong">
              {strings.noResultsTemplate.replace("__QUERY__", () => query)}
            </Text>
          ) : null
        }
      />
    </View>
  );
}
