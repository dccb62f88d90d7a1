import { create } from "zustand";

interface AuthMigrationSettledState {
  settled: boolean;
  actions: { markSettled(): void };
}

/** Whether it is known that a former install's session was taken over or isn't there. */
export const useAuthMigrationSettledStore = create<AuthMigrationSettledState>()((set) => ({
  settled: false,
  actions: { markSettled: () => set({ settled: true }) },
}));

export const authMigrationSettledActions = useAuthMigrationSettledStore.getState().actions;
