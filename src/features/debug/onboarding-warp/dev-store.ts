/*
 * Keeps what the warp tools know of onboarding: a log of its latest events, where the flow stands,
 * and how the last warp went. The actions beside the store do the writing; they need no React and
 * can be handed around as plain functions. Nothing is persisted here, so a reload starts empty.
 */
import { create } from "zustand";
import type { OnboardingEvent } from "#/src/features/onboarding";
import { withDevtools } from "#/src/foundation/debug";
import type { WarpTargetId } from "./warp-sequences";

const MAX_EVENTS = 200;

interface LoggedEvent {
  /** Counts on across clears. */
  seq: number;
  at: number;
  event: OnboardingEvent;
}

interface OnboardingDebugLifecycle {
  mounted: boolean;
  actorReady: boolean;
  status?: string;
  stateValue?: string;
  updatedAt?: number;
}

interface OnboardingDevState {
  /** Oldest first. */
  events: readonly LoggedEvent[];
  lifecycle: OnboardingDebugLifecycle;
  /** Waits for the registration to come up. */
  pendingTarget?: WarpTargetId;
  lastCompletedTarget?: WarpTargetId;
  lastError?: string;
  bypassActive: boolean;
}

export const useOnboardingDevStore = create<OnboardingDevState>()(
  withDevtools(
    (): OnboardingDevState => ({
      events: [],
      lifecycle: { mounted: false, actorReady: false },
      bypassActive: false,
    }),
    { name: "OnboardingDevStore" },
  ),
);

const set = useOnboardingDevStore.setState;
let nextSeq = 0;

export const onboardingDevActions = {
  record(event: OnboardingEvent) {
    // Number and time are taken at the call, but the store changes a microtask later, so its
    // subscribers don't run inside the sender's own step. With 200 events logged, number 200
    // pushes out number 0.
    const entry = { seq: nextSeq++, at: Date.now(), event };
    queueMicrotask(() => set(({ events }) => ({ events: [...events, entry].slice(-MAX_EVENTS) })));
  },
  clear: () => set({ events: [] }),
  setBypassActive: (bypassActive: boolean) => set({ bypassActive }),
  // Replaces the whole object: a status left out here is gone, not kept from before.
  setLifecycle: (lifecycle: OnboardingDebugLifecycle) => set({ lifecycle }),
  setPendingTarget: (pendingTarget?: WarpTargetId) => set({ pendingTarget }),
  setLastCompletedTarget: (lastCompletedTarget?: WarpTargetId) => set({ lastCompletedTarget }),
  setLastError: (lastError?: string) => set({ lastError }),
};

export type OnboardingDevActions = typeof onboardingDevActions;
