import { Trans, useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { InlineLink } from "#/src/design-system/inline-link";
import { Text } from "#/src/design-system/text";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { FooterState, HUGS_CONTENT, IS_TOUCHED_THROUGH, LETS_TOUCHES_THROUGH } from "./footer-state";

const FOOTER_PADDING = 112;

export const ContactsEmptyState = () => (
  <View
    testID="contacts-empty-state"
    className="pointer-events-none flex-1 items-center justify-center gap-2 px-6"
  >
    <MavuIcon name="empty-contacts" size={64} className="text-icon-secondary-strong" />
    <Text variant="ppmoriBody2High" className="text-center text-neutral-strongest">
      <Trans>Nothing here yet</Trans>
    </Text>
    <Text variant="ppmoriSubheadingNormal" className="text-center text-neutral-strong">
      <Trans>Contacts you add will show up here.</Trans>
    </Text>
  </View>
);

interface StateOverlayProps {
  top?: number;
  bottom?: number;
  children: ReactNode;
}

/** Lays an empty or error state over a list, `top` and `bottom` away from the edges of the screen. */
export const StateOverlay = ({ top = 0, bottom = 0, children }: StateOverlayProps) => (
  <View className="absolute inset-x-0" style={[LETS_TOUCHES_THROUGH, { top, bottom }]}>
    {children}
  </View>
);

interface FavoritesEmptyStateProps {
  description: string;
  onAddFavorite: () => void;
  footerBottomPadding?: number;
  bottomContentInset?: number;
}

export function FavoritesEmptyState({
  description,
  onAddFavorite,
  footerBottomPadding = FOOTER_PADDING,
  bottomContentInset = 0,
}: FavoritesEmptyStateProps) {
  return (
    <FooterState name="contacts-favorites" bottomPadding={footerBottomPadding + bottomContentInset}>
      <View className="gap-2" style={IS_TOUCHED_THROUGH}>
        <Text
          variant="ppmoriTitle1High"
          accessibilityRole="header"
          className="text-center text-neutral-strongest"
        >
          <Trans>Add a favorite</Trans>
        </Text>
        <Text variant="ppmoriBody2Normal" maxFontSize={20} className="text-center text-neutral-strong">
          {description}
        </Text>
      </View>
      <Button
        variant="secondary"
        testID="contacts-favorites-add-button"
        className="min-h-12 w-full"
        onPress={onAddFavorite}
      >
        <Text variant="ppmoriBody2High" maxFontSize={22} className="text-center">
          <Trans>Add a contact to favorites</Trans>
        </Text>
      </Button>
    </FooterState>
  );
}

interface PermissionEmptyStateProps {
  onEnableContacts: () => void;
  onTryDemoCall?: () => void;
  footerBottomPadding?: number;
}

export const PermissionEmptyState = ({
  onEnableContacts,
  onTryDemoCall,
  footerBottomPadding = FOOTER_PADDING,
}: PermissionEmptyStateProps) => (
  <FooterState name="contacts-permission" bottomPadding={footerBottomPadding}>
    <View testID="contacts-permission-content" className="w-full max-w-[322px] gap-6">
      <View className="gap-2">
        <Text
          variant="ppmoriTitle1High"
          accessibilityRole="header"
          className="text-center text-neutral-strongest"
        >
          <Trans>Show my contacts</Trans>
        </Text>
        <Text variant="ppmoriBody2Normal" className="text-center text-neutral-strong">
          <Trans>Find all your contacts in one place, make calls faster, and see who calls you.</Trans>
        </Text>
      </View>
      <View className="gap-3">
        <Button
          variant="secondary"
          testID="contacts-permission-enable-button"
          className="min-h-12"
          onPress={onEnableContacts}
        >
          <Text variant="ppmoriBody2High">
            <Trans>Enable contacts</Trans>
          </Text>
        </Button>
        {onTryDemoCall ? (
          <Button
            variant="neutral"
            testID="contacts-permission-demo-call-button"
            className="min-h-12"
            onPress={onTryDemoCall}
          >
            <Text variant="ppmoriBody2High">
              <Trans>Try a test call</Trans>
            </Text>
          </Button>
        ) : null}
      </View>
    </View>
  </FooterState>
);

export function ServiceProviderErrorState() {
  const { t } = useLingui();
  return (
    <View
      testID="service-providers-error-state"
      accessibilityLiveRegion="assertive"
      className="flex-1 items-center justify-center"
      style={LETS_TOUCHES_THROUGH}
    >
      <ScrollView style={HUGS_CONTENT} contentContainerClassName="w-60 items-center gap-3">
        <MavuIcon name="alert-bubble" size={48} className="text-icon-neutral-weak" />
        <Text variant="ppmoriSubheadingNormal" className="text-center text-neutral-strongest">
          <Trans>
            Whoops! Looks like we have a technical issue. Please try again in a bit or{" "}
            <InlineLink
              variant="ppmoriSubheadingNormal"
              className="text-brand-strong"
              onPress={() => openSupportNewMessage(t`Hi, I need help loading the service directory.`)}
            >
              contact support.
            </InlineLink>
          </Trans>
        </Text>
      </ScrollView>
    </View>
  );
}
