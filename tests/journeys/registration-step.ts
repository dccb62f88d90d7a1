import type { Page } from "playwright-core";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type { OnboardingContext } from "#/src/features/onboarding/machine/types";
import type { OpenPhone } from "./phone";

const service = steerService();

export const arrive = (page: Page, step: string) => page.waitForURL(`**/${step}`);

/** Opens the registration of a user without a number. `context` is what the phone has kept of their other answers. */
export async function openUnfinished(openPhone: OpenPhone, context: Partial<OnboardingContext>) {
  const phoneNumber = await createUser();
  await service.changeUser(phoneNumber, { quendo_number: "", onboarding_completed: false });
  const page = await openPhone("/", phoneNumber, {
    "mavu.stores\\mavu.flow.onboarding": JSON.stringify({ version: 1, context }),
  });
  return { page, phoneNumber };
}

/** Opens a registration that goes on at `step`. The service has the user's other answers. */
export async function openStep(openPhone: OpenPhone, step: OnboardingContext["resumeCheckpoint"] & string) {
  const opened = await openUnfinished(openPhone, { resumeCheckpoint: step, ssnSubmitted: false });
  await opened.page.getByTestId("onboarding.welcome.continue").click();
  await arrive(opened.page, step);
  return opened;
}
