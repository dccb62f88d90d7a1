export { appearanceActions, useAppearanceStore } from "./appearance-store";
