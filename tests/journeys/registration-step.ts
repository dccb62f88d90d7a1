import type { Page } from "playwright-core";
import { steerService } from "#/server/steer";
import type { phoneForEachTest } from "./phone";
import { createUser } from "./session";

const service = steerService();

export const arrive = (page: Page, step: string) => page.waitForURL(`**/${step}`);

/** In a registration that goes on at the step; the service knows the user's other answers. */
export async function openStep(openPhone: ReturnType<typeof phoneForEachTest>, step: string) {
  const phoneNumber = await createUser();
  await service.changeUser(phoneNumber, { quendo_number: "", onboarding_completed: false });
  const page = await openPhone("/", phoneNumber);
  const context = { resumeCheckpoint: step, ssnSubmitted: false };
  await page.evaluate((progress) => void Object.assign(localStorage, progress), {
    "mavu.stores\\mavu.flow.onboarding": JSON.stringify({ version: 1, context }),
  });
  await page.reload();
  await page.getByTestId("onboarding.welcome.continue").click();
  await arrive(page, step);
  return { page, phoneNumber };
}
