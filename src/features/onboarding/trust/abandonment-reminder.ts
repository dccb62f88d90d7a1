import { useEffect } from "react";
import { createQueue } from "#/packages/core/queue";
import { appState } from "#/src/platform/app-state";
import {
  cancelOnboardingAbandonment,
  scheduleOnboardingAbandonment,
} from "#/src/services/notifications/onboarding-reminder";

/** The steps that ask for the most sensitive data. */
export type TrustScreen = "dob" | "ssn";

/** Counts how often the user has left the app. Only the newest time may schedule a reminder. */
let generation = 0;
/** Runs tasks one after another, so that a reminder is never cancelled before it has been scheduled. */
const inOrder = createQueue();
const enqueue = (task: () => Promise<void>): void => void inOrder(task).catch(() => {});

/** Sends a reminder to a user who has left the app on this step and doesn't come back. */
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
