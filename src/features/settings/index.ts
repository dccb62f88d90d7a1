export { useAppearanceStore } from "./appearance-store";
