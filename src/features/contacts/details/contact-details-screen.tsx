import { EntityAvatar } from "#/src/design-system/entity-avatar";
import { AnimatedDetailsLayout } from "../animated-details-layout";
import { ContactCallHistory } from "../call-history/contact-call-history";
import { BlockContactButtons, ContactFavoriteButtons, ManageContactButtons } from "./contact-buttons";
import { ContactPhoneNumbers, PHONE_NUMBERS_TITLE } from "./phone-numbers";
import { useContactDetailsScreenController } from "./use-contact-details-screen-controller";

const { Root, Header, Avatar, Title, Subtitle, Content, Section } = AnimatedDetailsLayout;

const CONTENT_STYLE = { marginTop: -16, paddingBottom: 168 };

/** Shows a contact, or a number that belongs to no contact. */
export function ContactDetailsScreen() {
  const contact = useContactDetailsScreenController();
  const { displayName, contactSubtitle: subtitle } = contact;
  return (
    <Root testID="contact-details.layout">
      <Header>
        <Avatar testID="contact-details.avatar">
          <EntityAvatar entity={contact.renderedContact}>
            <EntityAvatar.Image />
          </EntityAvatar>
        </Avatar>
        <Title accessibilityRole="header">{displayName}</Title>
        {subtitle ? (
          <Subtitle>
            <Subtitle.Text className={subtitle.className}>{subtitle.text}</Subtitle.Text>
          </Subtitle>
        ) : null}
      </Header>
      <Content className="px-4" style={CONTENT_STYLE}>
        <Section>
          <Section.Title>{PHONE_NUMBERS_TITLE}</Section.Title>
          <ContactPhoneNumbers
            testID="contact-details.phone-numbers"
            items={contact.phoneNumberItems}
            onCallPress={contact.onCallPress}
            onCopyPress={contact.onCopyPress}
          />
        </Section>
        {contact.historyCalls.length > 0 ? (
          <Section collapsable={false}>
            <ContactCallHistory
              compact
              testID="contact-details.call-history"
              calls={contact.historyCalls}
              onShowAllPress={contact.onShowAllPress}
              onTranscriptPress={contact.onTranscriptPress}
            />
          </Section>
        ) : null}
        {contact.savedContactId ? (
          <Section collapsable={false}>
            <ContactFavoriteButtons
              testID="contact-details.favorites"
              phoneNumbers={contact.favoriteItems}
              favoriteToastName={displayName}
              onAddFavorite={contact.onAddFavorite}
              onRemoveFavorite={contact.onRemoveFavorite}
            />
          </Section>
        ) : null}
        {contact.shouldShowManageContactButtons ? (
          <Section collapsable={false}>
            <ManageContactButtons
              testIDPrefix="contact-details.manage-contact"
              onCreateNewContactPress={contact.onCreateNewContactPress}
              onAddToExistingContactPress={contact.onAddToExistingContactPress}
            />
          </Section>
        ) : null}
        {contact.blockableNumbers.length > 0 ? (
          <Section collapsable={false}>
            <BlockContactButtons
              testIDPrefix="contact-details.block-contact"
              isBlocked={contact.isBlocked}
              onBlockContactPress={contact.onBlockContactPress}
              onUnblockContactPress={contact.onUnblockContactPress}
            />
          </Section>
        ) : null}
      </Content>
    </Root>
  );
}
