import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/keyboard/index.web";
import type {} from "#/src/platform/rtc/controls";
import type {} from "#/src/platform/window/index.web";
import { answered, button, chooseOption, phoneForEachTest } from "./phone";
import { openStep } from "./registration-step";

const MAYA = "+19175550142";

const open = phoneForEachTest();
const service = steerService();

const sheet = (page: Page, part: string) => page.getByTestId(`change-service-type-${part}`);

async function dialMaya(page: Page): Promise<void> {
  for (const key of "9175550142") await button(page, key).tap();
  await button(page, "Call").tap();
}

async function expectCallGoesThrough(page: Page): Promise<void> {
  await sheet(page, "sign-content").waitFor({ state: "detached" });
  // The number is still there.
  await button(page, "Call").tap();
  await page.getByText("Call connected").first().waitFor();
}

test("who hasn't signed yet is led to the signature by their call, and calls then", async () => {
  const user = await createUser("Ada Moreno");
  await service.changeUser(user, { withdrawn_forms: ["form-ip-cts"] });
  const page = await open("/dialer", user);
  await dialMaya(page);

  const signature = page.getByLabel("Your signature");
  await expect.poll(() => signature.inputValue()).toBe("Ada Moreno");
  await signature.fill("Ada");
  await button(page, "Sign").tap();
  await page.getByText("Sign using your first and last name.").waitFor();
  await signature.fill(" Ada  Moreno ");
  await service.rule({ path: "/compliance/consent", status: 422, times: 1, phoneNumber: user });
  await button(page, "Sign").tap();
  await page.getByText("Something went wrong").waitFor();

  const signed = page.waitForRequest(/\/compliance\/consent$/);
  await button(page, "Sign").tap();
  expect((await signed).postDataJSON()).toEqual({
    form_id: "form-ip-cts",
    signature_name: "Ada Moreno",
    withdrew: false,
  });
  await expectCallGoesThrough(page);
});

/** The windows and letters in which room is short, and the keyboard that stands in them. */
const ROOMS = [
  [412, 892, 1, 300],
  [360, 760, 1, 300],
  [360, 680, 1, 300],
  [360, 640, 1, 300],
  [360, 640, 2, 300],
  [360, 640, 2, 0],
] as const;

test.each([
  ["a call leads to it", /sign-content-(statement|signature|submit)$/],
  ["the registration ends with it", /ip-cts-consent\.(panel|signature|agree)$/],
])("what is signed can be read while the name is typed, where %s", async (_where, parts) => {
  let page: Page;
  if (parts.test("ip-cts-consent.panel")) page = (await openStep(open, "ip-cts-consent")).page;
  else {
    const user = await createUser();
    await service.changeUser(user, { withdrawn_forms: ["form-ip-cts"] });
    page = await open("/dialer", user);
    await dialMaya(page);
  }
  await page.getByTestId(parts).first().waitFor();
  for (const [width, height, fontScale, keyboard] of ROOMS) {
    await page.setViewportSize({ width, height });
    await page.evaluate(
      ([scale, keys]) => {
        window.__phone.window.set({ fontScale: scale });
        window.__phone.keyboard.show(keys);
      },
      [fontScale, keyboard] as const,
    );
    const look = async () => {
      const boxes = await page.getByTestId(parts).evaluateAll((all) =>
        all.map((part) => {
          const { top, bottom } = part.getBoundingClientRect();
          return { top, bottom };
        }),
      );
      const [statement, field, submit] = boxes;
      if (!statement || !field || !submit) return "gone";
      if (submit.bottom > height - keyboard) return "under the keyboard";
      return Math.min(statement.bottom, field.top) - statement.top;
    };
    await expect.poll(look, { message: [width, height, fontScale, keyboard].join() }).toBeGreaterThan(100);
  }
});

test("who types on calls agrees to the terms of their service, and is asked again after taking that back", async () => {
  const user = await createUser();
  await service.changeUser(user, { settings: { communication_preference: "typing" } });
  const page = await open("/dialer", user);
  await dialMaya(page);
  await button(page, "I Agree").tap();
  await expectCallGoesThrough(page);

  await page.goto(new URL("/settings/privacy", page.url()).href);
  await button(page, "IP Relay Terms").tap();
  await page.getByText(/^Accepted on/).waitFor();
  await chooseOption(page, "Request an email copy");
  const copy = page.waitForRequest(/send\/email$/);
  await button(page, "Send a copy").tap();
  expect((await copy).postDataJSON()).toMatchObject({ form_id: "form-ip-relay" });
  await page.getByText("We emailed you a copy of your consent").waitFor();
  await chooseOption(page, "Withdraw my consent");
  await button(page, "I’m sure, withdraw my consent").tap();
  await button(page, "Accept IP Relay Terms").waitFor();
  await page.goto(new URL("/dialer", page.url()).href);
  for (const path of ["/users/me", "/compliance/consents"]) await answered(page, path);
  await dialMaya(page);
  await button(page, "I Agree").waitFor();
});

test("the service suggested after a call is switched on in three steps", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await page.route(/\/calls\/[\da-f-]{36}$/, async (route) => {
    const response = await route.fetch();
    const json = { ...(await response.json()), usage_service_type_mismatch: "ip_relay" };
    await route.fulfill({ response, status: 200, json });
  });
  await page.evaluate((to) => window.__phone.calls.start(to, "dialer"), MAYA);
  await page.getByText("Call connected").first().waitFor();
  await button(page, "End call").click();

  await button(page, "Update now").tap();
  await page.getByText(/from IP CTS to IP Relay$/).waitFor();
  await sheet(page, "change").tap();
  await button(page, "Not sure").tap();
  await button(page, "I Agree").tap();
  await page.getByText("You're all set!").waitFor();
  await page.getByText(/^Your service type has been updated/).waitFor();
});

test("a change of service that is refused is told, and nobody signs for it", async () => {
  const user = await createUser();
  const page = await open("/compliance/change-service-type?targetForm=IP%20Relay", user);
  const refusal = { path: "/settings", method: "PATCH", status: 422, delayMs: 1500, phoneNumber: user };
  await service.rule({ ...refusal, times: 1 });
  await sheet(page, "change").tap();
  await page.getByText("Have you used IP Relay before?").waitFor();
  await page.getByText("Something went wrong").waitFor();
  await page.getByText("Have you used IP Relay before?").waitFor({ state: "detached" });
  await page.getByRole("heading", { name: "Recents" }).waitFor();
});

test("a step that was opened for no service goes away by itself", async () => {
  const page = await open("/compliance/sign-content?targetForm=Non%20Chargeable", await createUser());
  await page.waitForURL(/\/recents$/);
});
