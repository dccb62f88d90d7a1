import type { LayoutRectangle } from "react-native";
import type { Subscription } from "../subscription";

type NativeColorScheme = "light" | "dark";
type NativeThemePreference = NativeColorScheme | "system";

/** What `getViewTag` answers for an input; it means nothing outside this module. */
export type ViewTag = number;

export type TextInputListener = (event: { viewTag: ViewTag }) => void;

export interface TextAction {
  action: "copy" | "paste";
  /** The clipboard's text for "paste"; without it the caller reads the clipboard. */
  text?: string;
}

/** The functions of the phone's native UI package that work on its theme and on native text inputs. */
export interface NativeUiModule {
  setNativeTheme(themeName: string, colorScheme: NativeColorScheme, preference: NativeThemePreference): void;
  /** "#RRGGBB" or "#AARRGGBB". */
  setSystemNavigationBarColor(colour: string, colorScheme: NativeColorScheme): void;

  setTextInputCursorVisible(viewTag: ViewTag, visible: boolean): void;
  setTextInputEllipsizeMode(viewTag: ViewTag, mode: "tail"): void;
  /** Keeps the system's own copy and paste toolbar away from the input. */
  suppressNativeTextActions(viewTag: ViewTag): void;
  /** From then on the listeners below hear of the input. */
  installTextInputLongPressHandler(viewTag: ViewTag): void;

  addTextInputTapListener(listener: TextInputListener): Subscription;
  addTextInputLongPressListener(listener: TextInputListener): Subscription;
  addTextInputLongPressStartListener(listener: TextInputListener): Subscription;
  addTextInputCursorDragListener(listener: TextInputListener): Subscription;
  addTextInputLongPressEndListener(listener: TextInputListener): Subscription;

  /** Resolves to nothing when the menu is dismissed. The anchor is in window coordinates. */
  showTextActionMenu(
    anchor: LayoutRectangle,
    canCopy: boolean,
    canPaste: boolean,
  ): Promise<TextAction | null | undefined>;
}
