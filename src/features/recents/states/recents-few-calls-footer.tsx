/*
 * Pins a promotion to the bottom of the recents screen: friends to call when the contacts may be
 * read, otherwise a prompt to show them.
 */
import type { ComponentProps } from "react";
import { View, type ViewProps } from "react-native";
import { ScreenFooter } from "#/src/design-system/toast/screen-footer";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { CallFriendPromo } from "../cards/call-friend-promo";
import { PromoGradient } from "../cards/promo-gradient";
import { ShowContactsPromo } from "../cards/show-contacts-promo";

/**
 * style is left out because the footer sets the promotion's bottom padding itself.
 */
interface RecentsFewCallsFooterProps extends Omit<ComponentProps<typeof CallFriendPromo>, "style"> {
  hasContactsPermission: boolean;
  /**
   * Extra room to keep free at the bottom. With 50, the padding below the friends is 24 + 50 = 74.
   */
  reservedBottomInset?: number;
  onSeeContacts: () => void;
  /**
   * Lets the screen measure the footer and keep the last call reachable above it.
   */
  onLayout?: ViewProps["onLayout"];
}

/** Fills the room below a short call history. */
export function RecentsFewCallsFooter({
  hasContactsPermission,
  reservedBottomInset = 0,
  onSeeContacts,
  onLayout,
  ...promo
}: RecentsFewCallsFooterProps) {
  const { bottom: liveBottomInset } = useInsets();
  // Used for the contacts prompt alone; the friends get a fixed 24 instead.
  const bottomInset = getNativeTabsBottomInset({
    liveBottomInset,
    fallbackBottomInset: getInitialInsets()?.bottom,
  });
  return (
    <View onLayout={onLayout} className="absolute inset-x-0 bottom-0">
      <PromoGradient variant="strongFade" style={{ top: -72, bottom: undefined, height: 72 }} />
      <ScreenFooter className="overflow-hidden">
        <PromoGradient variant="weakToStrong" />
        {hasContactsPermission ? (
          <CallFriendPromo {...promo} style={{ paddingBottom: 24 + reservedBottomInset }} />
        ) : (
          <View style={{ paddingBottom: bottomInset + reservedBottomInset }}>
            <ShowContactsPromo onSeeContacts={onSeeContacts} />
          </View>
        )}
      </ScreenFooter>
    </View>
  );
}
