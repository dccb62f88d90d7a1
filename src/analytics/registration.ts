import type { Logger } from "#/src/foundation/logger";
import { createKeptStore } from "#/src/foundation/storage/kept-store";
import { resetAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import type { AnalyticsClient } from "./client";

/** How the user came to the app: reported by the attribution service, or told in onboarding's survey. */
export interface OnboardingAttributionState {
  /** "sourced" once a paid install was reported; the survey is then not asked. */
  type: "organic" | "sourced";
  name: string;
  medium: string;
  userReportedMedium: string;
  source: string;
  /** The campaign has reached the backend. */
  hasTrackedAttribution: boolean;
}

export const ONBOARDING_ATTRIBUTION_INITIAL_STATE: OnboardingAttributionState = {
  type: "organic",
  name: "",
  medium: "",
  userReportedMedium: "",
  source: "",
  hasTrackedAttribution: false,
};

export const useOnboardingAttributionStore = createKeptStore(
  "onboarding-attribution",
  () => ONBOARDING_ATTRIBUTION_INITIAL_STATE,
);

const set = useOnboardingAttributionStore.setState;

// The campaign belongs to the installation and is kept, but not the words that the user has typed.
resetAtSignOut("onboarding-attribution-words", () => set({ userReportedMedium: "" }));

export const onboardingAttributionActions = {
  setAttributionType: (type: OnboardingAttributionState["type"]) => set({ type }),
  setAttributionName: (name: string) => set({ name }),
  setAttributionMedium: (medium: string, userReportedMedium = "") => set({ medium, userReportedMedium }),
  setAttributionSource: (source: string) => set({ source }),
  setHasTrackedAttribution: (hasTrackedAttribution: boolean) => set({ hasTrackedAttribution }),
  resetForAccountDeletion: () => set(ONBOARDING_ATTRIBUTION_INITIAL_STATE),
};

interface CampaignPatch {
  campaign_name: string;
  campaign_medium: string;
  campaign_source: string;
  user_reported_medium: string;
}

interface AttributionOptions {
  updateUser: (options: { body: CampaignPatch }) => Promise<unknown>;
  getState?: () => OnboardingAttributionState;
  markTracked?: (tracked: boolean) => void;
}

/** Copies the campaign into the user's record, once per install and account. */
export async function trackOnboardingAttributionIfNeeded({
  updateUser,
  getState = useOnboardingAttributionStore.getState,
  markTracked = onboardingAttributionActions.setHasTrackedAttribution,
}: AttributionOptions): Promise<{ status: "skipped" } | { status: "tracked"; patch: CampaignPatch }> {
  const { name, medium, source, userReportedMedium, hasTrackedAttribution } = getState();
  if (hasTrackedAttribution || !medium.trim()) return { status: "skipped" };
  const patch: CampaignPatch = {
    campaign_name: name,
    campaign_medium: medium,
    campaign_source: source,
    user_reported_medium: userReportedMedium,
  };
  await updateUser({ body: patch });
  markTracked(true);
  return { status: "tracked", patch };
}

interface RegistrationOptions {
  attributionTracker?: () => Promise<unknown>;
  context: { accountType?: string | null; communicationPreference?: string | null };
  /** The user had a service number before and lost it. */
  isReEnrollment: boolean;
  logger?: Pick<Logger, "warn">;
  track: AnalyticsClient["track"];
}

const SIGNUP_EVENTS: Record<string, string> = {
  speaking: "cts_user_signup_completed",
  typing: "relay_user_signup_completed",
};

/** Never rejects: registration goes on whatever becomes of its report. */
export async function trackOnboardingRegistrationCompletion({
  attributionTracker,
  context: { accountType, communicationPreference },
  isReEnrollment,
  logger,
  track,
}: RegistrationOptions): Promise<void> {
  try {
    await attributionTracker?.();
  } catch (err) {
    logger?.warn("[onboarding] attribution tracking failed", { err });
  }
  try {
    void track(isReEnrollment ? "user_re_enrollment_completed" : "user_registration_completed", {});
    const signup = SIGNUP_EVENTS[communicationPreference ?? ""];
    if (signup && accountType !== "testingForSomeoneElse") void track(signup, {});
  } catch (err) {
    logger?.warn("[onboarding] registration analytics failed", { err });
  }
}
