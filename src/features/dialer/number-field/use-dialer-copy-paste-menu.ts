import { t } from "@lingui/core/macro";
import { type RefObject, useRef } from "react";
import type { View } from "react-native";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { normalizeDialedInput, type TextSelection } from "#/src/foundation/phone-numbers/dialed-number";
import { clipboard } from "#/src/platform/clipboard";
import { type Anchor, showTextActionMenu } from "#/src/platform/native-ui";

/** One tap on the number is reported by the field and by the area around it. */
const COPY_PASTE_SOURCE_DEDUPE_MS = 80;

type MenuSource = "value-container" | "native-input";

const logger = getLogger("dialer");

const measure = (view: View) =>
  new Promise<Anchor>((resolve) =>
    view.measureInWindow((x, y, width, height) => resolve({ x, y, width, height })),
  );

interface CopyPasteMenuOptions {
  container: RefObject<View | null>;
  value: string;
  selection: TextSelection;
  pasteText: (text: string) => void;
}

export function useDialerCopyPasteMenu({ container, value, selection, pasteText }: CopyPasteMenuOptions) {
  const lastRequest = useRef<{ source: MenuSource; time: number }>(undefined);

  const showMenu = async () => {
    if (!container.current) return;
    const choice = await showTextActionMenu(await measure(container.current), value !== "", true);
    if (choice?.action === "copy") {
      await clipboard.write(value.slice(selection.start, selection.end) || value);
    } else if (choice?.action === "paste") {
      const text = choice.text || (await clipboard.read());
      if (normalizeDialedInput(text)) pasteText(text);
      else toast.error(t`Something went wrong`);
    }
  };

  return (source: MenuSource = "value-container") => {
    const time = Date.now();
    const last = lastRequest.current;
    if (last && last.source !== source && time - last.time < COPY_PASTE_SOURCE_DEDUPE_MS) return;
    lastRequest.current = { source, time };
    showMenu().catch((error) => {
      logger.warn("copy and paste failed", { error });
      toast.error(t`Something went wrong`);
    });
  };
}
