import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/features/calls/controls";
import type {} from "#/src/platform/linking";
import { answered, button, chooseOption, phoneForEachTest, runUntil, stopClock } from "./phone";

const MAYA = "+19175550142";

const open = phoneForEachTest();
const service = steerService();

const bodyOf = async (page: Page, path: RegExp, action: () => Promise<void>) => {
  const [request] = await Promise.all([page.waitForRequest(path), action()]);
  return request.postDataJSON();
};

test("a signed consent is read, copied, signed anew and withdrawn, and the next call asks for it", async () => {
  const user = await createUser("Ada Moreno");
  const page = await open("/settings/privacy", user);
  await button(page, "IP CTS Consent").tap();
  await page.getByText("I certify under penalty of perjury that:").waitFor();
  await page.getByText("Ada Moreno", { exact: true }).last().waitFor();

  await chooseOption(page, "Request an email copy");
  const email = page.getByRole("textbox", { name: "Email address" });
  await email.fill("ada@");
  await button(page, "Send a copy").tap();
  await page.getByText("Please enter a valid email address.").waitFor();
  await email.fill(" ada@mail.example ");
  await service.rule({ path: "/compliance/consent/send/email", status: 422, times: 1, phoneNumber: user });
  await button(page, "Send a copy").tap();
  await page.getByText("Could not email your consent").waitFor();
  expect(await bodyOf(page, /send\/email$/, () => button(page, "Send a copy").tap())).toEqual({
    email: "ada@mail.example",
    form_id: "form-ip-cts",
  });
  await page.getByText("We emailed you a copy of your consent").waitFor();

  await chooseOption(page, "Order a paper copy");
  const order = await bodyOf(page, /send\/paper$/, () => button(page, "Send a paper copy").tap());
  expect(order).toMatchObject({ form_id: "form-ip-cts", address: { zip_code: "10012", apt: "4B" } });
  await button(page, "Back to Mavu").tap();

  await chooseOption(page, "Edit my signature");
  await page.getByRole("textbox", { name: "Your signature" }).fill("Ada Moreno Diaz");
  await button(page, "Sign").tap();
  await page.getByText("Ada Moreno Diaz", { exact: true }).waitFor();

  await chooseOption(page, "Withdraw my consent");
  await page.context().setOffline(true);
  await button(page, "I’m sure, withdraw my consent").tap();
  await page.getByText("Something went wrong").waitFor();
  await page.context().setOffline(false);
  await service.rule({ path: "/compliance/consent", delayMs: 1500, times: 1, phoneNumber: user });
  const withdrawal = page.waitForRequest(/\/compliance\/consent$/);
  await button(page, "I’m sure, withdraw my consent").tap();
  await withdrawal;
  // The withdrawal can't be cancelled, and its success is told although the browser has left the sheet.
  await page.keyboard.press("Escape");
  expect(await page.getByText("Are you sure?").isVisible()).toBe(true);
  await page.evaluate(() => history.back());
  await page.getByText("We withdrew your consent").waitFor();
  await button(page, "Complete IP CTS Certification").waitFor();
  await page.evaluate((to) => window.__phone.calls.start(to, "dialer"), MAYA);
  await page.getByText("To keep enjoying Mavu, we ask you to sign the following statement:").waitFor();
  expect(await page.evaluate(() => window.__phone.calls.list().calls)).toEqual([]);
});

test("a number is asked for from another provider, once", async () => {
  const user = await createUser();
  const path = "/compliance/porting/consent";
  // Refuses three requests: reading, sending and reading again.
  await service.rule({ path, status: 422, delayMs: 700, times: 3, phoneNumber: user });
  const page = await open("/settings/default-provider", user);
  await page.getByRole("menuitem", { name: "T-Mobile" }).tap();
  const number = page.getByTestId("default-provider::number-field");
  await number.fill("555");
  await page.getByText("Invalid phone number").waitFor();
  await number.fill("(212) 555-0160");
  await answered(page, path);
  await button(page, "Submit").tap({ trial: true });
  await stopClock(page);
  const readAgain = page.waitForResponse(
    (answer) => answer.url().endsWith(path) && answer.request().method() === "GET",
  );
  await button(page, "Submit").tap();
  await runUntil(page, page.getByText("Could not submit transfer request"));
  await page.clock.runFor(1000);
  expect(await number.isVisible()).toBe(true);
  // Nor does the notice lie over the button.
  await button(page, "Submit").click({ trial: true });
  await page.clock.resume();
  await readAgain;
  let requests = 0;
  page.on("request", (request) => {
    if (request.method() === "POST" && request.url().endsWith("/porting/consent")) requests++;
  });
  expect(await bodyOf(page, /porting\/consent$/, () => button(page, "Submit").dblclick())).toEqual({
    form_id: expect.any(String),
    provider: "T-Mobile",
    phone_number: "+12125550160",
  });
  await page.getByText(/^We received your transfer request!/).waitFor();
  await page.evaluate(() => window.__phone.linking.receive("mavu://settings/privacy"));
  await button(page, "Letter of Authorization to Change My Default Provider").tap();
  await page.getByText("+12125550160").waitFor();
  expect(await button(page, "Submit").count()).toBe(0);
  expect(requests).toBe(1);
});
