import { type OnboardingAttributionState, useOnboardingAttributionStore } from "#/src/analytics/registration";

type Attribution = Pick<OnboardingAttributionState, "type" | "medium">;

const current = useOnboardingAttributionStore.getState;

/** The user told in the survey how they came to the app. */
export const hasOnboardingAttributionSurveyResponse = ({ type, medium }: Attribution = current()): boolean =>
  type === "organic" && medium.trim() !== "";

/** Nobody knows yet how the user came to the app. */
export const needsOnboardingAttributionSurvey = ({ type, medium }: Attribution = current()): boolean =>
  type === "organic" && medium.trim() === "";
