import { createContext, type ReactNode, use, useLayoutEffect, useRef, useState } from "react";
import { createStore, type StoreApi, useStore } from "zustand";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import type { CallForwardingCarrier } from "#/src/services/call-forwarding/carrier";
import { runCallForwardingAction } from "#/src/services/call-forwarding/run-call-forwarding-action";
import { type CallForwardingAction, getBaseCallForwardingAction } from "./actions";
import { CALL_FORWARDING_VERIFICATION_MOCK_KEY, resolveMockedOutcome } from "./debug-mocks";

export type TroubleshootPlan = "pre-paid" | "data-only" | "deaf-hoh" | "unknown";
/** Where a failed verification leads. */
type FailureStep = "troubleshoot" | "failure";

interface CallForwardingFields {
  action: CallForwardingAction;
  selectedCarrier: CallForwardingCarrier | null;
  /** The text of the carrier field. */
  searchValue: string;
  /** 0 to 2: after the first failure help is offered, after any other the flow ends. */
  verificationCounter: number;
  troubleshootPlan: TroubleshootPlan | null;
  /** The carrier was told to forget an earlier forwarding. */
  resetDone: boolean;
}

interface CallForwardingActions {
  setAction(action: CallForwardingAction): void;
  setSelectedCarrier(carrier: CallForwardingCarrier | null): void;
  setSearchValue(text: string): void;
  setVerificationCounter(count: number): void;
  setTroubleshootPlan(plan: TroubleshootPlan | null): void;
  setResetDone(done: boolean): void;
  /** Whether the selected carrier's code was taken by the phone. */
  runSelectedCarrierAction(): Promise<boolean>;
  recordVerificationFailure(): FailureStep;
  /** "pending" unless a developer asked for an outcome. */
  resolveVerificationMock(): Promise<"pending" | "success" | FailureStep>;
  reset(): void;
}

type CallForwardingState = CallForwardingFields & { actions: CallForwardingActions };

/** What the screens of one opening of the flow share. */
export function createCallForwardingStore({
  action,
}: {
  action: CallForwardingAction;
}): StoreApi<CallForwardingState> {
  const initial: CallForwardingFields = {
    action,
    selectedCarrier: null,
    searchValue: "",
    verificationCounter: 0,
    troubleshootPlan: null,
    resetDone: false,
  };
  return createStore<CallForwardingState>()((set, get) => {
    const recordVerificationFailure = (): FailureStep => {
      const verificationCounter = get().verificationCounter === 0 ? 1 : 2;
      set({ verificationCounter });
      return verificationCounter === 1 ? "troubleshoot" : "failure";
    };
    return {
      ...initial,
      actions: {
        setAction: (next) => set({ action: next }),
        setSelectedCarrier: (selectedCarrier) => set({ selectedCarrier }),
        setSearchValue: (searchValue) => set({ searchValue }),
        setVerificationCounter: (verificationCounter) => set({ verificationCounter }),
        setTroubleshootPlan: (troubleshootPlan) => set({ troubleshootPlan }),
        setResetDone: (resetDone) => set({ resetDone }),
        async runSelectedCarrierAction() {
          const { selectedCarrier, action: current } = get();
          if (!selectedCarrier) return false;
          return runCallForwardingAction(selectedCarrier, getBaseCallForwardingAction(current)).catch(
            () => false,
          );
        },
        recordVerificationFailure,
        async resolveVerificationMock() {
          const outcome = await resolveMockedOutcome(CALL_FORWARDING_VERIFICATION_MOCK_KEY);
          return outcome === "failure" ? recordVerificationFailure() : (outcome ?? "pending");
        },
        reset: () => set(initial),
      },
    };
  });
}

const StoreContext = createContext<StoreApi<CallForwardingState> | null>(null);

interface CallForwardingStoreProviderProps {
  /** Null until the route tells; the first one counts. */
  action: CallForwardingAction | null;
  children: ReactNode;
}

export function CallForwardingStoreProvider({ action, children }: CallForwardingStoreProviderProps) {
  const [store] = useState(() => createCallForwardingStore({ action: action ?? "enable" }));
  const isPending = useRef(action === null);
  useLayoutEffect(() => {
    if (!isPending.current || action === null) return;
    isPending.current = false;
    store.getState().actions.setAction(action);
  }, [action, store]);
  return <StoreContext value={store}>{children}</StoreContext>;
}

export function useCallForwardingStore<Selected>(
  selector: (state: CallForwardingState) => Selected,
): Selected {
  const store = use(StoreContext);
  if (!store) throw new ProviderMissingError("CallForwardingStoreProvider");
  return useStore(store, selector);
}

export const useCallForwardingActions = (): CallForwardingActions =>
  useCallForwardingStore((state) => state.actions);
