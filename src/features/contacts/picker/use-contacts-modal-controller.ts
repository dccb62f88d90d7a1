/*
 * Holds the state of an open contact picker and decides when a press on a contact closes it. The
 * configuration is set by whoever opens the picker; it is read at the first render and cleared
 * when the picker goes away. A press runs the configured callback, whose answer determines whether
 * the picker closes or waits for another choice.
 */
import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { useEffect, useRef, useState } from "react";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { usePermission } from "#/src/services/permissions";
import { clearContactsModalConfig, getContactsModalConfig, type PickedContact } from "./config";

const logger = getLogger("contacts-modal");

/** Passes the chosen contact to the `onContactPress` with which the picker was opened. */
export function useContactsModalController() {
  const { t } = useLingui();
  const router = useRouter();
  const contactsPermission = usePermission("contacts");
  // Read once: a later configuration is for the next time that the picker is opened.
  const [config] = useState(getContactsModalConfig);
  // The clearing function is returned as the effect's cleanup, so it runs on unmount and not on
  // mount.
  useEffect(() => clearContactsModalConfig, []);
  const [searchQuery, setSearchQuery] = useState("");
  // A ref changes at once, so a second press is ignored even before the next render.
  const isHandlingPress = useRef(false);
  const close = () => {
    // Without a screen to go back to, the contacts tab takes the picker's place.
    if (router.canGoBack()) router.back();
    else router.replace("/(app)/(tabs)/contacts");
  };

  return {
    contactsPermission,
    title: config.title ?? t`Contacts`,
    subtitle: config.subtitle,
    closeButtonPlacement: config.closeButtonPlacement ?? "both",
    searchQuery,
    setSearchQuery,
    close,
    async handleContactPress(contact: PickedContact): Promise<void> {
      if (isHandlingPress.current) return;
      isHandlingPress.current = true;
      try {
        // Only an answer of exactly `false` keeps the picker open; `undefined`, or having no
        // callback at all, closes it.
        if ((await config.onContactPress?.(contact, { close })) !== false) {
          close();
          // Returns with the flag still set, so that presses while the picker is closing do
          // nothing.
          return;
        }
      } catch (error) {
        logger.warn("contacts modal contact press action failed", { contactId: contact.id, error });
        toast.error(t`Could not select contact`);
      }
      // Reached after an answer of `false` or an error, when the user may choose again.
      isHandlingPress.current = false;
    },
  };
}
