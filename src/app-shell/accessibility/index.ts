export { accessibilityActions, useAccessibilityStore } from "./store";
export { useA11y } from "./use-accessibility-info";
