import { useEffect } from "react";
import { appState } from "#/src/platform/app-state";
import {
  cancelOnboardingAbandonment,
  scheduleOnboardingAbandonment,
} from "#/src/services/notifications/onboarding-reminder";

/** The steps that ask for the most sensitive data. */
export type TrustScreen = "dob" | "ssn";

/** Raised at each departure from the app; only the newest one may leave a reminder behind. */
let generation = 0;
let queue: Promise<unknown> = Promise.resolve();

/** One after another, so that a cancellation never overtakes the scheduling before it. */
function enqueue(task: () => Promise<void>): void {
  queue = queue.then(task).catch(() => {});
}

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
