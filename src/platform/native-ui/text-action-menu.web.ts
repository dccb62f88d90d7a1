import { t } from "@lingui/core/macro";
import type { LayoutRectangle } from "react-native";
import type { TextAction } from "./contract";

const GAP = 8;
const EDGE = 12;

let dismissOpenMenu: (() => void) | undefined;

function style(element: HTMLElement, styles: Partial<CSSStyleDeclaration>) {
  Object.assign(element.style, styles);
}

/** What a browser shows in place of the system's text menu: above the anchor, or below where there is no room. */
export function showTextActionMenu(
  anchor: LayoutRectangle,
  canCopy: boolean,
  canPaste: boolean,
): Promise<TextAction | null> {
  dismissOpenMenu?.();
  const dark = document.documentElement.style.colorScheme === "dark";
  const menu = document.createElement("div");
  menu.setAttribute("role", "menu");
  style(menu, {
    position: "fixed",
    zIndex: "1000",
    display: "flex",
    borderRadius: "24px",
    overflow: "hidden",
    background: dark ? "#2B2B2F" : "#FFFFFF",
    color: dark ? "#F4F4F5" : "#1B1B1F",
    boxShadow: "0 2px 10px rgba(0,0,0,0.25)",
    font: "500 14px system-ui, sans-serif",
  });

  return new Promise((resolve) => {
    const close = (choice: TextAction | null) => {
      document.removeEventListener("pointerdown", onOutside, true);
      menu.remove();
      dismissOpenMenu = undefined;
      resolve(choice);
    };
    const onOutside = (event: Event) => {
      if (!menu.contains(event.target as Node)) close(null);
    };
    const addItem = (label: string, action: TextAction["action"]) => {
      const item = document.createElement("button");
      item.type = "button";
      item.setAttribute("role", "menuitem");
      item.textContent = label;
      style(item, {
        minHeight: "48px",
        padding: "0 20px",
        border: "0",
        background: "none",
        color: "inherit",
        font: "inherit",
      });
      // The input keeps its focus and selection while the menu is used.
      item.addEventListener("mousedown", (event) => event.preventDefault());
      item.addEventListener("click", () => close({ action }));
      menu.append(item);
    };

    if (canCopy) addItem(t`Copy`, "copy");
    if (canPaste) addItem(t`Paste`, "paste");
    document.body.append(menu);

    const { width, height } = menu.getBoundingClientRect();
    const above = anchor.y - GAP - height;
    const centred = anchor.x + (anchor.width - width) / 2;
    style(menu, {
      left: `${Math.min(Math.max(centred, EDGE), window.innerWidth - width - EDGE)}px`,
      top: `${above >= EDGE ? above : anchor.y + anchor.height + GAP}px`,
    });
    dismissOpenMenu = () => close(null);
    document.addEventListener("pointerdown", onOutside, true);
  });
}
