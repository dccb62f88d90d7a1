export { accessibilityActions, useAccessibilityStore } from "#/src/foundation/accessibility-store";
export { useA11y } from "./use-accessibility-info";
