import { nativeModuleOr } from "#/src/platform/native";
import type { NativeUiModule } from "./contract";
import { createNativeUi } from "./phone";

export { rgbaToAndroidHex, rgbaToComposeModifierHex } from "./colours";
export type * from "./contract";
export { GlassCapsuleBackground } from "./glass-capsule-background";
export { getViewTag } from "./view-tag";

export const {
  setNativeTheme,
  setSystemNavigationBarColor,
  setTextInputCursorVisible,
  setTextInputEllipsizeMode,
  suppressNativeTextActions,
  installTextInputLongPressHandler,
  addTextInputTapListener,
  addTextInputLongPressListener,
  addTextInputLongPressStartListener,
  addTextInputCursorDragListener,
  addTextInputLongPressEndListener,
  showTextActionMenu,
}: NativeUiModule = nativeModuleOr("MavuNativeUi", createNativeUi);
