export { useA11y } from "./use-accessibility-info";
