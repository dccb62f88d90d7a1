import { type OnboardingAttributionState, useOnboardingAttributionStore } from "#/src/analytics/registration";

type Attribution = Pick<OnboardingAttributionState, "type" | "medium">;

const current = useOnboardingAttributionStore.getState;

/** Whether the user has said in the survey how they found the app. */
export const hasOnboardingAttributionSurveyResponse = ({ type, medium }: Attribution = current()): boolean =>
  type === "organic" && medium.trim() !== "";

/** Whether the survey has to ask how the user found the app: no campaign and no earlier answer tells it. */
export const needsOnboardingAttributionSurvey = ({ type, medium }: Attribution = current()): boolean =>
  type === "organic" && medium.trim() === "";
