import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach } from "vitest";
import type { AnalyticsClient } from "#/src/analytics/client";
import { AnalyticsProvider } from "#/src/analytics/provider";
import { createTestBackend, type TestAnswers } from "#/src/api/testing";
import type { AuthClient } from "#/src/services/auth/create-auth";
import { ONBOARDING_FLOW_STORAGE_KEY } from "#/src/services/auth/onboarding-gate";
import { AuthProvider } from "#/src/services/auth/session";
import { AuthFlowProvider } from "../auth/auth-flow";
import { configureFlowStorage } from "../flow/storage";
import { BackNavigationProvider, CtaPortal } from "../kit";
import { OnboardingFlow } from "../machine/flow";
import type { OnboardingContext, ResumeCheckpoint } from "../machine/types";

afterEach(() => {
  cleanup();
  // Removes elements that are still fading out, since the animation fails if they disappear together with the page.
  document.body.replaceChildren();
});

interface StepSetting {
  context?: Partial<OnboardingContext>;
  answers?: TestAnswers;
  /** The functions of the sign-in service that the step calls. */
  auth?: object;
  /** Keeps the registration on the welcome screen. */
  waits?: boolean;
}

/**
 * Shows a step's screen in a registration that continues at `checkpoint`, or without one where its answers lead. The
 * test file has to mock `expo-router`.
 */
export function openStep(
  checkpoint: ResumeCheckpoint | null,
  stepScreen: ReactNode,
  setting: StepSetting = {},
) {
  const stored = new Map<string, string>();
  configureFlowStorage({
    getItem: (key) => stored.get(key) ?? null,
    setItem: (key, value) => void stored.set(key, value),
    removeItem: (key) => void stored.delete(key),
  });
  const context = { authEntryCompleted: true, countryCode: "US", name: "Ada Moreno", ...setting.context };
  stored.set(
    ONBOARDING_FLOW_STORAGE_KEY,
    JSON.stringify({ version: 1, context: { ...context, resumeCheckpoint: checkpoint } }),
  );
  const backend = createTestBackend(setting.answers ?? {});
  const reports: { event: string; [property: string]: unknown }[] = [];
  const analytics = {
    track: async (event: string, properties?: object) => void reports.push({ event, ...properties }),
  } as unknown as AnalyticsClient;

  const frame = (shown: ReactNode) => (
    <I18nProvider i18n={i18n}>
      <backend.wrapper>
        <AnalyticsProvider client={analytics}>
          <AuthProvider client={(setting.auth ?? {}) as AuthClient}>
            <AuthFlowProvider>
              <OnboardingFlow.Provider>
                <BackNavigationProvider>
                  <CtaPortal.Provider>
                    {shown}
                    <CtaPortal.Host />
                  </CtaPortal.Provider>
                </BackNavigationProvider>
              </OnboardingFlow.Provider>
            </AuthFlowProvider>
          </AuthProvider>
        </AnalyticsProvider>
      </backend.wrapper>
    </I18nProvider>
  );
  const { rerender } = render(frame(stepScreen));
  if (!setting.waits && OnboardingFlow.can({ type: "BEGIN" }))
    act(() => OnboardingFlow.send({ type: "BEGIN" }));

  return {
    ...backend,
    stored,
    reports,
    /** Shows something else, or nothing, in the same registration. */
    show: (shown: ReactNode) => rerender(frame(shown)),
    step: () => OnboardingFlow.snapshot()?.value,
    context: () => OnboardingFlow.snapshot()?.context,
    type: (testID: string, text: string) =>
      fireEvent.change(screen.getByTestId(testID), { target: { value: text } }),
    press: (testID: string) => act(async () => screen.getByTestId(testID).click()),
    enter: (testID: string, times = 1) =>
      act(async () => {
        for (let press = 0; press < times; press++) {
          fireEvent.keyDown(screen.getByTestId(testID), { key: "Enter" });
        }
      }),
  };
}
