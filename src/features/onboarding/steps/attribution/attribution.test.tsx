// @vitest-environment jsdom
import { screen } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import type { AnalyticsClient } from "#/src/analytics/client";
import { AnalyticsProvider } from "#/src/analytics/provider";
import {
  ONBOARDING_ATTRIBUTION_INITIAL_STATE,
  type OnboardingAttributionState,
  useOnboardingAttributionStore,
} from "#/src/analytics/registration";
import { openStep } from "../testing";
import { AttributionScreen } from "./attribution-screen";

const track = vi.fn(async () => {});
beforeEach(() => track.mockClear());

const CONTINUE = "onboarding.attribution.continue";
const OTHER = "onboarding.attribution.option.other";
const INPUT = "onboarding.attribution.other.input";

function openSurvey(stored: Partial<OnboardingAttributionState> = {}) {
  useOnboardingAttributionStore.setState({ ...ONBOARDING_ATTRIBUTION_INITIAL_STATE, ...stored });
  return openStep(
    "attribution",
    <AnalyticsProvider client={{ track } as unknown as AnalyticsClient}>
      <AttributionScreen />
    </AnalyticsProvider>,
  );
}

const isDisabled = () => screen.getByTestId(CONTINUE).getAttribute("aria-disabled") === "true";
const chosen = () =>
  screen
    .queryAllByRole("radio")
    .filter((card) => card.getAttribute("aria-checked") === "true")
    .map((card) => card.getAttribute("aria-label"));

it.each<[Partial<OnboardingAttributionState>, string[]]>([
  [{}, []],
  [{ medium: "Organic_search" }, ["Google Search"]],
  [{ medium: "Organic_search", source: "AI_search_engine" }, ["AI Search Engine"]],
  [{ medium: "Organic_other", userReportedMedium: "A poster" }, ["Other"]],
  [{ type: "sourced", medium: "Organic_search" }, []],
])("opens with the answer given earlier: %j", (stored, labels) => {
  openSurvey(stored);
  expect(chosen()).toEqual(labels);
  expect(isDisabled()).toBe(labels.length === 0);
});

it("takes an answer in the user's own words, or one of the others after all", async () => {
  const step = openSurvey();
  await step.press(OTHER);
  step.type(INPUT, "   ");
  expect(isDisabled()).toBe(true);
  step.type(INPUT, " A poster ");
  expect(isDisabled()).toBe(false);

  await step.press("onboarding.attribution.other.dismiss");
  expect(chosen()).toEqual([]);
  expect(isDisabled()).toBe(true);
  await step.press(OTHER);
  expect(screen.getByTestId<HTMLInputElement>(INPUT).value).toBe(" A poster ");
  await step.press(CONTINUE);
  expect(useOnboardingAttributionStore.getState()).toMatchObject({
    medium: "Organic_other",
    userReportedMedium: "A poster",
    source: "",
  });
  expect(track.mock.calls).toEqual([
    [
      "self_reported_attribution_submitted",
      {
        provider: "in_app_survey",
        campaign: {
          medium: "Organic_other",
          source: "N/A",
          name: "N/A",
          user_reported_medium: "A poster",
        },
      },
    ],
  ]);
  expect(step.step()).not.toBe("attribution");
});

it("forgets the user's own words with another answer", async () => {
  const step = openSurvey({ medium: "Organic_other", userReportedMedium: "A poster" });
  await step.press("onboarding.attribution.other.dismiss");
  await step.press("onboarding.attribution.option.instagram");
  await step.press(CONTINUE);
  expect(useOnboardingAttributionStore.getState()).toMatchObject({
    medium: "Social_organic",
    source: "Social_instagram",
    userReportedMedium: "",
  });
  expect(track).toHaveBeenCalledWith("self_reported_attribution_submitted", {
    provider: "in_app_survey",
    campaign: { medium: "Social_organic", source: "Social_instagram", name: "N/A" },
  });
});
