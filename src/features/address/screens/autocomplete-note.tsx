import { Trans } from "@lingui/react/macro";
import { Text } from "#/src/design-system/text";
import { isGooglePlacesConfigured } from "../places/requests";

/** Tells why no suggestions come where the build has no key for them. */
export const AutocompleteNote = () =>
  isGooglePlacesConfigured ? null : (
    <Text variant="caption1Normal" maxFontSize={18} className="px-1 text-neutral-weak">
      <Trans>Address autocomplete is not configured. We need a verified address to continue.</Trans>
    </Text>
  );
