import { createListeners } from "../subscription";
import type { NativeUiModule, ViewTag } from "./contract";
import { showTextActionMenu } from "./text-action-menu";
import { findInput } from "./view-tag";

const LONG_PRESS_MS = 450;

export function createNativeUi(): NativeUiModule {
  const tap = createListeners<{ viewTag: ViewTag }>();
  const longPress = createListeners<{ viewTag: ViewTag }>();
  const longPressStart = createListeners<{ viewTag: ViewTag }>();
  const cursorDrag = createListeners<{ viewTag: ViewTag }>();
  const longPressEnd = createListeners<{ viewTag: ViewTag }>();

  function watchPresses(viewTag: ViewTag) {
    const input = findInput(viewTag);
    if (!input || input.dataset.watched) return;
    input.dataset.watched = "true";
    let timer: ReturnType<typeof setTimeout> | undefined;
    let held = false;

    input.addEventListener("pointerdown", () => {
      held = false;
      timer = setTimeout(() => {
        held = true;
        longPress.emit({ viewTag });
        longPressStart.emit({ viewTag });
      }, LONG_PRESS_MS);
    });
    input.addEventListener("pointermove", () => held && cursorDrag.emit({ viewTag }));
    input.addEventListener("pointerup", () => {
      clearTimeout(timer);
      (held ? longPressEnd : tap).emit({ viewTag });
      held = false;
    });
    input.addEventListener("pointercancel", () => {
      clearTimeout(timer);
      if (held) longPressEnd.emit({ viewTag });
      held = false;
    });
  }

  return {
    setNativeTheme(_themeName, colorScheme) {
      document.documentElement.style.colorScheme = colorScheme;
    },
    setSystemNavigationBarColor(colour) {
      let meta = document.querySelector<HTMLMetaElement>('meta[name="theme-color"]');
      if (!meta) {
        meta = document.createElement("meta");
        meta.name = "theme-color";
        document.head.append(meta);
      }
      meta.content = colour;
    },
    setTextInputCursorVisible(viewTag, visible) {
      findInput(viewTag)?.style.setProperty("caret-color", visible ? "auto" : "transparent");
    },
    setTextInputEllipsizeMode(viewTag) {
      findInput(viewTag)?.style.setProperty("text-overflow", "ellipsis");
    },
    suppressNativeTextActions(viewTag) {
      findInput(viewTag)?.addEventListener("contextmenu", (event) => event.preventDefault());
    },
    installTextInputLongPressHandler: watchPresses,
    addTextInputTapListener: tap.add,
    addTextInputLongPressListener: longPress.add,
    addTextInputLongPressStartListener: longPressStart.add,
    addTextInputCursorDragListener: cursorDrag.add,
    addTextInputLongPressEndListener: longPressEnd.add,
    showTextActionMenu,
  };
}
