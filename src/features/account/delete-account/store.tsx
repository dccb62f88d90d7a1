import { createContext, type ReactNode, use, useState } from "react";
import { createStore, type StoreApi, useStore } from "zustand";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";

interface DeleteAccountFields {
  /** The value of the chosen reason; empty until there is one. */
  feedback: string;
  /** What was written under "other", kept when another reason is chosen. */
  other: string;
  /** The keyboard is open for that text. */
  isWriting: boolean;
}

interface DeleteAccountActions {
  setFeedback(value: string): void;
  setOther(text: string): void;
  setWriting(isWriting: boolean): void;
  reset(): void;
}

interface DeleteAccountState extends DeleteAccountFields {
  /** Whether the flow has the step that ends the forwarding; doesn't change while it is open. */
  callForwardingEnabled: boolean;
  actions: DeleteAccountActions;
}

interface DeleteAccountOptions {
  callForwardingEnabled: boolean;
}

const initialState: DeleteAccountFields = { feedback: "", other: "", isWriting: false };

/** What the steps of one opening of the flow share. */
const createDeleteAccountStore = ({
  callForwardingEnabled,
}: DeleteAccountOptions): StoreApi<DeleteAccountState> =>
  createStore<DeleteAccountState>()((set) => ({
    ...initialState,
    callForwardingEnabled,
    actions: {
      setFeedback: (feedback) => set({ feedback }),
      setOther: (other) => set({ other }),
      setWriting: (isWriting) => set({ isWriting }),
      reset: () => set(initialState),
    },
  }));

const StoreContext = createContext<StoreApi<DeleteAccountState> | null>(null);

export function DeleteAccountStoreProvider({
  callForwardingEnabled,
  children,
}: DeleteAccountOptions & { children: ReactNode }) {
  const [store] = useState(() => createDeleteAccountStore({ callForwardingEnabled }));
  return <StoreContext value={store}>{children}</StoreContext>;
}

export function useDeleteAccountStore<Selected>(selector: (state: DeleteAccountState) => Selected): Selected {
  const store = use(StoreContext);
  if (!store) throw new ProviderMissingError("DeleteAccountStoreProvider");
  return useStore(store, selector);
}

export const useDeleteAccountActions = (): DeleteAccountActions =>
  useDeleteAccountStore((state) => state.actions);
