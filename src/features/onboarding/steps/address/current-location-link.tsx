/*
 * Offers to fill in the address from the phone's position, as long as the layout asks for it. A
 * press goes straight to the lookup's action, and the lookup's own state then reports that a
 * request is running. Until that ends, the link is dimmed, marked as busy and disabled, so a
 * second press can't start another request.
 */
import { useLingui } from "@lingui/react/macro";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { ONBOARDING_FONT_CAPS } from "../../kit";
import type { AddressStep } from "./use-onboarding-address-controller";

export function CurrentLocationLink({ lookup, layout }: AddressStep) {
  const { t } = useLingui();
  const { requestingLocation } = lookup.state;
  // Must stay below the hooks, since the flag can change between renders and hooks have to run in
  // the same order each time.
  if (!layout.offersCurrentLocation) return null;
  return (
    <Pressable
      role="button"
      accessibilityLabel={t`Use my current location`}
      accessibilityHint={t`Requests permission to use your current location for address entry.`}
      aria-busy={requestingLocation}
      aria-disabled={requestingLocation}
      disabled={requestingLocation}
      onPress={lookup.actions.onUseCurrentLocation}
      className={cn(
        "min-h-11 flex-row items-center gap-2 self-start active:opacity-60",
        requestingLocation && "opacity-60",
      )}
      testID="onboarding.address.use-current-location"
    >
      <MavuIcon
        name="location-pin-solid"
        size={20}
        className="text-icon-brand-strong"
        testID="onboarding.address.use-current-location.icon"
      />
      <Text
        variant="body2Normal"
        maxFontSize={ONBOARDING_FONT_CAPS.addressScreenLocationLink}
        className="text-brand-strong"
      >
        {t`Use my current location`}
      </Text>
    </Pressable>
  );
}
