import type { Page } from "playwright-core";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type { OnboardingContext } from "#/src/features/onboarding/machine/types";
import type { OpenPhone } from "./phone";

const service = steerService();

export const arrive = (page: Page, step: string) => page.waitForURL(`**/${step}`);

/** At the first screen of somebody who lacks a number, and of whose other answers the phone knows this. */
export async function openUnfinished(openPhone: OpenPhone, context: Partial<OnboardingContext>) {
  const phoneNumber = await createUser();
  await service.changeUser(phoneNumber, { quendo_number: "", onboarding_completed: false });
  const page = await openPhone("/", phoneNumber, {
    "mavu.stores\\mavu.flow.onboarding": JSON.stringify({ version: 1, context }),
  });
  return { page, phoneNumber };
}

/** In a registration that goes on at the step; the service knows the user's other answers. */
export async function openStep(openPhone: OpenPhone, step: OnboardingContext["resumeCheckpoint"] & string) {
  const opened = await openUnfinished(openPhone, { resumeCheckpoint: step, ssnSubmitted: false });
  await opened.page.getByTestId("onboarding.welcome.continue").click();
  await arrive(opened.page, step);
  return opened;
}
