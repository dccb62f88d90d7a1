export { useDebugOverrides, useFeatureFlag } from "./accessors";
export * from "./registry";
export * from "./settings-panel";
export { debugActions, useDebugStore, withDevtools } from "./store";
