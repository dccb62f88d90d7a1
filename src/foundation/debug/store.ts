import { createKeptStore } from "../storage/kept-store";

export type DebugValues = Record<string, unknown>;

interface DebugState {
  overrides: Record<string, DebugValues>;
  flags: Record<string, boolean>;
  /** Where the bubble rests; a negative `x` means that no place was chosen yet. */
  bubblePosition: { x: number; y: number };
  panelOpen: boolean;
  bubbleHidden: boolean;
  activeTabIndex: number;
}

const initialState: DebugState = {
  overrides: {},
  flags: {},
  bubblePosition: { x: -1, y: -1 },
  panelOpen: false,
  bubbleHidden: false,
  activeTabIndex: 0,
};

export const useDebugStore = createKeptStore("debug", () => initialState, {
  partialize: ({ panelOpen, ...stored }) => stored,
});

const set = useDebugStore.setState;

export const debugActions = {
  setOverride: (panelId: string, key: string, value: unknown) =>
    set(({ overrides }) => ({
      overrides: { ...overrides, [panelId]: { ...overrides[panelId], [key]: value } },
    })),
  clearPanel: (panelId: string) =>
    set(({ overrides: { [panelId]: _cleared, ...overrides } }) => ({ overrides })),
  clearAll: () => set({ overrides: {}, flags: {} }),
  toggleFlag: (id: string) => set(({ flags }) => ({ flags: { ...flags, [id]: !flags[id] } })),
  setFlag: (id: string, value: boolean) => set(({ flags }) => ({ flags: { ...flags, [id]: value } })),
  applyPreset: (panelId: string, values: DebugValues) =>
    set(({ overrides }) => ({ overrides: { ...overrides, [panelId]: { ...values } } })),
  setBubblePosition: ({ x, y }: { x: number; y: number }) => set({ bubblePosition: { x, y } }),
  setPanelOpen: (panelOpen: boolean) => set({ panelOpen }),
  setBubbleHidden: (bubbleHidden: boolean) => set({ bubbleHidden }),
  setActiveTabIndex: (activeTabIndex: number) => set({ activeTabIndex }),
};
