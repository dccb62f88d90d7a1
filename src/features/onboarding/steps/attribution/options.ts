import type { AnalyticsClient } from "#/src/analytics/client";
import { type OnboardingAttributionState, onboardingAttributionActions } from "#/src/analytics/registration";

interface AttributionOption {
  id: string;
  label: string;
  /** The campaign's medium, as which the analytics count the answer. */
  medium: string;
  source?: string;
  name?: string;
}

/** Each option needs its own pair of medium and source, since the stored answer is found by them. */
export const ONBOARDING_ATTRIBUTION_OPTIONS = [
  { id: "instagram", label: "Instagram", medium: "Social_organic", source: "Social_instagram" },
  { id: "google-search", label: "Google Search", medium: "Organic_search" },
  {
    id: "ai-search-engine",
    label: "AI Search Engine",
    medium: "Organic_search",
    source: "AI_search_engine",
  },
  { id: "friend-family", label: "Friend or Family", medium: "Referral" },
  { id: "tiktok", label: "TikTok", medium: "Social_organic", source: "Social_tiktok" },
  { id: "facebook", label: "Facebook", medium: "Social_organic", source: "Social_facebook" },
  { id: "community-event", label: "Community Event", medium: "Conference" },
  { id: "reddit", label: "Reddit", medium: "Social_organic", source: "Social_reddit" },
  { id: "audiologist-professional", label: "Audiologist/Professional", medium: "Medical_professional" },
  { id: "outdoor-ad", label: "Outdoor ad/Billboard", medium: "Outdoor_ad", source: "Outdoor_ad" },
  { id: "tv", label: "TV", medium: "TV", source: "TV" },
  { id: "other", label: "Other", medium: "Organic_other" },
] as const satisfies AttributionOption[];

export type AttributionOptionId = (typeof ONBOARDING_ATTRIBUTION_OPTIONS)[number]["id"];

const OPTIONS: readonly (AttributionOption & { id: AttributionOptionId })[] = ONBOARDING_ATTRIBUTION_OPTIONS;

export const findAttributionOption = (id: string) => OPTIONS.find((option) => option.id === id);

/** The answer that the user gave earlier. */
export function getStoredAttributionOption({
  type,
  medium,
  source,
}: Pick<OnboardingAttributionState, "type" | "medium" | "source">): AttributionOptionId | null {
  if (type !== "organic") return null;
  return OPTIONS.find((option) => option.medium === medium && (option.source ?? "") === source)?.id ?? null;
}

interface SurveyAnswer {
  optionId: string;
  userReportedMedium?: string;
  track: AnalyticsClient["track"];
}

export function recordOnboardingAttributionSurveySelection({
  optionId,
  userReportedMedium,
  track,
}: SurveyAnswer): void {
  const option = findAttributionOption(optionId);
  if (!option) return;
  const { id, medium, source, name } = option;
  const reported = (id === "other" && userReportedMedium?.trim()) || undefined;
  onboardingAttributionActions.setAttributionMedium(medium, reported);
  onboardingAttributionActions.setAttributionSource(source ?? "");
  onboardingAttributionActions.setAttributionName(name ?? "");
  void track("self_reported_attribution_submitted", {
    provider: "in_app_survey",
    campaign: {
      medium,
      source: source ?? "N/A",
      name: name ?? "N/A",
      ...(reported && { user_reported_medium: reported }),
    },
  });
}
