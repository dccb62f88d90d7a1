import { useEffect, useState } from "react";
import { AnimatedText, Text } from "#/src/design-system/text";
import type { MatchedDialerContact } from "./use-matched-dialer-contact";

const MATCHED_CONTACT_FADE_DURATION_MS = 180;
const MAX_FONT_SIZE = 16;

/** The contact, or the previous one while its name fades out. */
function useFadingContact(contact?: MatchedDialerContact): MatchedDialerContact | undefined {
  const [shown, setShown] = useState(contact);
  if (contact && contact !== shown) setShown(contact);
  useEffect(() => {
    if (contact) return;
    const timer = setTimeout(() => setShown(undefined), MATCHED_CONTACT_FADE_DURATION_MS);
    return () => clearTimeout(timer);
  }, [contact]);
  return contact ?? shown;
}

/** Names the contact under its number. */
export function MatchedContactLabel({ contact, top }: { contact?: MatchedDialerContact; top: number }) {
  const shown = useFadingContact(contact);
  return (
    <AnimatedText
      aria-hidden={!contact}
      importantForAccessibility={contact ? "auto" : "no-hide-descendants"}
      maxFontSize={MAX_FONT_SIZE}
      numberOfLines={1}
      className="pointer-events-none absolute inset-x-5 text-center text-neutral-strongest"
      style={{
        top,
        opacity: contact ? 1 : 0,
        transitionProperty: "opacity",
        transitionDuration: MATCHED_CONTACT_FADE_DURATION_MS,
      }}
    >
      {/* The blank keeps the line's height. */}
      {shown?.displayName || " "}
      {shown?.displayName && shown.phoneLabel ? (
        <Text variant="body2High" maxFontSize={MAX_FONT_SIZE} className="text-neutral-strongest">
          {` ${shown.phoneLabel}`}
        </Text>
      ) : null}
    </AnimatedText>
  );
}
