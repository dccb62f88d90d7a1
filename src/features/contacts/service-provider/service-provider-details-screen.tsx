import { EntityAvatar } from "#/src/design-system/entity-avatar";
import { AnimatedDetailsLayout } from "../animated-details-layout";
import { ContactCallHistory } from "../call-history/contact-call-history";
import { ContactPhoneNumbers, PHONE_NUMBERS_TITLE } from "../details/phone-numbers";
import { ServiceProviderAccordionDetails } from "./accordion-details";
import { useServiceProviderDetailsController } from "./use-service-provider-details-controller";

const { Root, Header, Avatar, Title, Subtitle, Content, Section } = AnimatedDetailsLayout;

/** Shows a company of the service directory. */
export function ServiceProviderDetailsScreen() {
  const provider = useServiceProviderDetailsController();
  return (
    <Root testID="service-provider-details.layout">
      <Header>
        <Avatar testID="service-provider-details.avatar">
          <EntityAvatar entity={provider.renderedProvider}>
            <EntityAvatar.Image avatarStyle={provider.providerAvatarStyle} />
          </EntityAvatar>
        </Avatar>
        <Title accessibilityRole="header">{provider.displayName}</Title>
        {provider.visibleOpenStatus ? (
          <Subtitle>
            <Subtitle.Dot />
            <Subtitle.Text>{provider.visibleOpenStatus}</Subtitle.Text>
          </Subtitle>
        ) : null}
      </Header>
      <Content>
        <Section>
          <Section.Title>{PHONE_NUMBERS_TITLE}</Section.Title>
          <ContactPhoneNumbers
            testID="service-provider-details.phone-numbers"
            items={provider.phoneNumberItems}
            onCallPress={provider.onCallPress}
            onCopyPress={provider.onCopyPress}
          />
        </Section>
        <Section collapsable={false}>
          <ServiceProviderAccordionDetails
            testID="service-provider-details.details"
            serviceProvider={provider.renderedProvider}
          />
        </Section>
        {provider.historyCalls.length > 0 ? (
          <Section>
            <ContactCallHistory
              compact
              testID="service-provider-details.call-history"
              calls={provider.historyCalls}
              onShowAllPress={provider.onShowAllPress}
              onTranscriptPress={provider.onTranscriptPress}
            />
          </Section>
        ) : null}
      </Content>
    </Root>
  );
}
