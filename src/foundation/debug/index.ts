export { useDebugOverrides, useFeatureFlag } from "./accessors";
export * from "./registry";
export * from "./settings-panel";
export { debugActions, useDebugStore } from "./store";
export { withDevtools } from "./with-devtools";
