/*
 * Keeps track of the move from one onboarding step to the next and lets components react to it. A
 * provider owns one store. The flow calls `beginTransition` and then `completeTransition` through
 * the controller hook, while other components read the snapshot or its phase. Updates that change
 * nothing are swallowed, so the version counts real changes only.
 */
import { createContext, type ReactNode, use, useState, useSyncExternalStore } from "react";
import { createStore } from "zustand";
import { shallow } from "zustand/shallow";

type OnboardingTransitionPhase = "idle" | "navigating";
export type OnboardingTransitionKind =
  "input-to-input" | "input-to-non-input" | "non-input-to-input" | "non-input-to-non-input";

/** The flow's name for a step's screen. */
type OnboardingScreenIdentity = unknown;

interface OnboardingTransition {
  fromScreen: OnboardingScreenIdentity;
  toScreen: OnboardingScreenIdentity;
  /**
   * Null in the initial snapshot, before a first transition.
   */
  kind: OnboardingTransitionKind | null;
  /** The open keyboard stays open for the next screen. */
  preservesKeyboard: boolean;
}

/** The current transition, or the last one when `phase` is "idle". */
interface OnboardingTransitionSnapshot extends OnboardingTransition {
  /**
   * Rises by one with each real change, so beginning and completing a transition takes it from 0
   * to 2. Above 0 means a transition has begun at some time.
   */
  version: number;
  phase: OnboardingTransitionPhase;
}

export interface OnboardingTransitionStore {
  getSnapshot(): OnboardingTransitionSnapshot;
  subscribe(listener: () => void): () => void;
  /**
   * May be called while another transition is running: the new one replaces it. Leaving out
   * `preservesKeyboard` means false, not the value of the transition before.
   */
  beginTransition(
    transition: Omit<OnboardingTransition, "preservesKeyboard"> & { preservesKeyboard?: boolean },
  ): void;
  completeTransition(): void;
}

/**
 * Shared by all stores as their first state, so it must never be mutated. `change` works on a
 * copy.
 */
const INITIAL: OnboardingTransitionSnapshot = {
  version: 0,
  phase: "idle",
  fromScreen: null,
  toScreen: null,
  kind: null,
  preservesKeyboard: false,
};

export function createOnboardingTransitionStore(): OnboardingTransitionStore {
  const { getState: getSnapshot, setState, subscribe } = createStore(() => INITIAL);
  const change = (part: Partial<OnboardingTransitionSnapshot>) => {
    const current = getSnapshot();
    const next = { ...current, ...part };
    // Compares field by field, and both sides still carry the same version here. Screens are
    // compared by identity, so a screen given as a fresh object counts as a change.
    if (!shallow(next, current)) setState({ ...next, version: current.version + 1 });
  };
  return {
    getSnapshot,
    subscribe,
    beginTransition: ({ fromScreen, toScreen, kind, preservesKeyboard = false }) =>
      change({ phase: "navigating", fromScreen, toScreen, kind, preservesKeyboard }),
    // Touches the phase alone, so the screens and kind of the finished transition stay readable.
    completeTransition: () => change({ phase: "idle" }),
  };
}

/** For components outside a provider: no transition ever begins. */
const INERT: OnboardingTransitionStore = {
  ...createOnboardingTransitionStore(),
  // The phase therefore stays "idle", which also leaves the inherited `completeTransition` without
  // effect.
  beginTransition: () => {},
};

const TransitionContext = createContext(INERT);

export function OnboardingTransitionProvider({ children }: { children?: ReactNode }) {
  // The initializer runs once per provider, so the context value stays the same and consumers
  // re-render through their subscription only.
  const [store] = useState(createOnboardingTransitionStore);
  return <TransitionContext value={store}>{children}</TransitionContext>;
}

/**
 * Doesn't subscribe: a component that only starts or ends transitions isn't re-rendered by them.
 */
export const useOnboardingTransitionController = (): OnboardingTransitionStore => use(TransitionContext);

export function useOnboardingTransitionSnapshot(): OnboardingTransitionSnapshot {
  const { subscribe, getSnapshot } = use(TransitionContext);
  // Relies on `getSnapshot` returning the same object until a real change. A fresh object on each
  // call would make React render without end.
  return useSyncExternalStore(subscribe, getSnapshot, getSnapshot);
}

/**
 * Re-renders on every change of the snapshot, even when the phase stays the same.
 */
export const useOnboardingTransitionPhase = (): OnboardingTransitionPhase =>
  useOnboardingTransitionSnapshot().phase;
