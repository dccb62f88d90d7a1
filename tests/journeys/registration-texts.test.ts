import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { steerService } from "#/server/steer";
import { phoneForEachTest } from "./phone";
import { arrive, openStep } from "./registration-step";

const openPhone = phoneForEachTest();
const service = steerService();

const field = (page: Page, step: string) => page.getByTestId(`onboarding.${step}.input`);

test("name and e-mail are typed and mended without leaving the keyboard", async () => {
  const { page } = await openStep(openPhone, "name-capture");
  await field(page, "name-capture").fill("Ada");
  await page.keyboard.press("Enter");
  await page.getByText("Enter your full legal name as it appears on your ID.").waitFor();
  await page.keyboard.type(" Bell");
  await page.keyboard.press("Enter");

  await arrive(page, "email");
  await field(page, "email").fill("ada@");
  await page.keyboard.press("Enter");
  await page.getByText("Please enter a valid email address.").waitFor();
  await page.keyboard.type("bell.example");
  await page.keyboard.press("Enter");
  await arrive(page, "communication-preference");
});

test("a birthday formats itself, and why it is asked is told before the step is left", async () => {
  const { page } = await openStep(openPhone, "birthday");
  const birthday = field(page, "birthday");
  await birthday.fill("");
  await birthday.pressSequentially("0230199");
  await page.keyboard.press("Enter");
  await page.getByText("Enter your date of birth in MM/DD/YYYY format.").waitFor();
  await page.keyboard.type("0");
  await page.keyboard.press("Enter");
  await page.getByText("Enter a valid date of birth.").waitFor();
  expect(await birthday.inputValue()).toBe("02/30/1990");

  // The way back works only once the step has moved in.
  await page.getByRole("button", { name: "Continue", exact: true }).waitFor();
  await page.getByTestId("onboarding.top-bar.back").click();
  await page.getByRole("button", { name: "Continue registration" }).click();
  await page.getByTestId("onboarding.trust-exit-modal").waitFor({ state: "detached" });
  await birthday.fill("02281990");
  await page.keyboard.press("Enter");
  await arrive(page, "address");
});

test("the digits of the social security number leave no trace on the phone", async () => {
  const { page, phoneNumber } = await openStep(openPhone, "ssn");
  const logs: string[] = [];
  page.on("console", (message) => logs.push(message.text()));
  await service.rule({
    path: "/users/me",
    method: "PATCH",
    status: 422,
    code: "ssn_invalid",
    times: 1,
    phoneNumber,
  });
  await field(page, "ssn").fill("6789");
  await page.keyboard.press("Enter");
  await page.getByText("Enter a valid SSN.").waitFor();
  await page.keyboard.press("Enter");
  await page.waitForURL(/consent|acquire-pending/);

  const stored = await page.evaluate(() => JSON.stringify([{ ...localStorage }, { ...sessionStorage }]));
  const reported = JSON.stringify(await service.records("analytics"));
  expect(stored).toContain("ssnSubmitted");
  for (const trace of [stored, reported, ...logs]) expect(trace).not.toMatch(/(?<![\w-])6789(?![\w-])/);
});
