import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach } from "vitest";
import { createTestBackend, type TestAnswers } from "#/src/api/testing";
import { ONBOARDING_FLOW_STORAGE_KEY } from "#/src/services/auth/onboarding-gate";
import { configureFlowStorage } from "../flow/storage";
import { BackNavigationProvider, CtaPortal } from "../kit";
import { OnboardingFlow } from "../machine/flow";
import type { OnboardingContext, ResumeCheckpoint } from "../machine/types";

afterEach(() => {
  cleanup();
  // What an exit animation leaves in the page would be missed by it when the page goes.
  document.body.replaceChildren();
});

interface StepSetting {
  context?: Partial<OnboardingContext>;
  answers?: TestAnswers;
}

/** Shows a step's screen in a registration that goes on at that step. Its file has to mock `expo-router`. */
export function openStep(checkpoint: ResumeCheckpoint, stepScreen: ReactNode, setting: StepSetting = {}) {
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
  render(
    <I18nProvider i18n={i18n}>
      <backend.wrapper>
        <OnboardingFlow.Provider>
          <BackNavigationProvider>
            <CtaPortal.Provider>
              {stepScreen}
              <CtaPortal.Host />
            </CtaPortal.Provider>
          </BackNavigationProvider>
        </OnboardingFlow.Provider>
      </backend.wrapper>
    </I18nProvider>,
  );
  if (OnboardingFlow.can({ type: "BEGIN" })) act(() => OnboardingFlow.send({ type: "BEGIN" }));

  return {
    ...backend,
    stored,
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
