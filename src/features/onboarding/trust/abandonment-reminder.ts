import { useEffect } from "react";
import { createQueue } from "#/packages/core/queue";
import { appState } from "#/src/platform/app-state";
import {
  cancelOnboardingAbandonment,
  scheduleOnboardingAbandonment,
} from "#/src/services/notifications/onboarding-reminder";

/** The steps that ask for the most sensitive data. */
export type TrustScreen = "dob" | "ssn";

/** Raised at each departure from the app; only the newest one may leave a reminder behind. */
let generation = 0;
/** So that a cancellation never overtakes the scheduling before it. */
const inOrder = createQueue();
const enqueue = (task: () => Promise<void>): void => void inOrder(task).catch(() => {});

/** Calls back a user who left the app on this step and stays away. */
export function useOnboardingAbandonmentNotification(screen: TrustScreen): void {
  useEffect(() => {
    let isShown = true;
    let ownGeneration = generation;
    let state = appState.current();
    const isBack = () => !isShown || appState.current() === "active";

    const subscription = appState.onChange((next) => {
      const previous = state;
      state = next;
      if (previous === next) return;
      if (next === "active") return enqueue(cancelOnboardingAbandonment);
      if (previous !== "active") return;

      const departure = ++generation;
      ownGeneration = departure;
      enqueue(async () => {
        if (departure !== generation) return;
        if (isBack()) return cancelOnboardingAbandonment();
        await scheduleOnboardingAbandonment(screen);
        if (departure === generation && isBack()) await cancelOnboardingAbandonment();
      });
    });

    return () => {
      isShown = false;
      subscription.remove();
      if (ownGeneration === generation) enqueue(cancelOnboardingAbandonment);
    };
  }, [screen]);
}
