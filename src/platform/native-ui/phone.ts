import { NavigationBar } from "expo-navigation-bar";
import type { NativeUiModule } from "./contract";
import { showTextActionMenu } from "./text-action-menu-store";

const silent = () => ({ remove() {} });

/** Without the phone's UI package the system's own text actions stay in place beside the app's menu. */
export function createNativeUi(): NativeUiModule {
  return {
    setNativeTheme() {},
    // The app draws behind the bar, so only its buttons have to stand out from the scheme.
    setSystemNavigationBarColor: (_colour, colorScheme) =>
      NavigationBar.setStyle(colorScheme === "dark" ? "light" : "dark"),
    setTextInputCursorVisible() {},
    setTextInputEllipsizeMode() {},
    suppressNativeTextActions() {},
    installTextInputLongPressHandler() {},
    addTextInputTapListener: silent,
    addTextInputLongPressListener: silent,
    addTextInputLongPressStartListener: silent,
    addTextInputCursorDragListener: silent,
    addTextInputLongPressEndListener: silent,
    showTextActionMenu,
  };
}
