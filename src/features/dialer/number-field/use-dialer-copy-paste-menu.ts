import { t } from "@lingui/core/macro";
import { type RefObject, useRef } from "react";
import type { View } from "react-native";
import { measureInWindow } from "#/src/design-system/measure-in-window";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { normalizeDialedInput, type TextSelection } from "#/src/foundation/phone-numbers/dialed-number";
import { clipboard } from "#/src/platform/clipboard";
import { showTextActionMenu } from "#/src/platform/native-ui";

/** Within this time, several reports are one tap: the field, the native module and the area around it each send one. */
const COPY_PASTE_SOURCE_DEDUPE_MS = 80;

const logger = getLogger("dialer");

interface CopyPasteMenuOptions {
  container: RefObject<View | null>;
  value: string;
  selection: TextSelection;
  pasteText: (text: string) => void;
}

export function useDialerCopyPasteMenu({ container, value, selection, pasteText }: CopyPasteMenuOptions) {
  const lastRequestTime = useRef(0);

  const showMenu = async () => {
    if (!container.current) return;
    const choice = await showTextActionMenu(await measureInWindow(container.current), value !== "", true);
    if (choice?.action === "copy") {
      await clipboard.write(value.slice(selection.start, selection.end) || value);
    } else if (choice?.action === "paste") {
      const text = choice.text || (await clipboard.read());
      if (normalizeDialedInput(text)) pasteText(text);
      else toast.error(t`Something went wrong`);
    }
  };

  return () => {
    const time = Date.now();
    const sinceLast = time - lastRequestTime.current;
    lastRequestTime.current = time;
    if (sinceLast < COPY_PASTE_SOURCE_DEDUPE_MS) return;
    showMenu().catch((error) => {
      logger.warn("copy and paste failed", { error });
      toast.error(t`Something went wrong`);
    });
  };
}
