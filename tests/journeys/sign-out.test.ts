import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { CODE, createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/app-shell/app-controls";
import type {} from "#/src/features/calls/controls";
import { phoneForEachTest } from "./phone";

const open = phoneForEachTest();
const service = steerService();

const NAME = "Zelda Quartz";
const FRIEND = "+13125550187";
const GREETING = "Zelda speaking, by text.";

/** What the stores keep of her choices, as they write it. */
const CHOICES = {
  "quick-replies": { state: { intro: { message: GREETING } }, version: 1 },
  favorites: {
    state: {
      favoriteItems: [{ id: `c1:${FRIEND}`, contactId: "c1", phoneNumber: FRIEND }],
      favoriteIds: [],
    },
    version: 2,
  },
  appearance: { state: { preference: "dark" }, version: 0 },
  "call-display-settings": { state: { fontSize: 48, pipCaptionsEnabled: false }, version: 0 },
};

/** Everything the app has stored, but for what is the phone's own: its contacts and permissions. */
const stored = (page: Page) =>
  page.evaluate(() =>
    Object.entries(localStorage)
      .filter(([key]) => !key.startsWith("phone."))
      .map((entry) => entry.join(" = ")),
  );

const tabs = (page: Page) => page.getByRole("tablist");

async function signInByHand(page: Page, phoneNumber: string): Promise<void> {
  await page.getByTestId(/^onboarding\.welcome\.(get-started|continue)$/).click();
  await page.getByTestId("onboarding.phone.input-text").fill(phoneNumber);
  await page.getByTestId("onboarding.phone.continue").click();
  await page.getByTestId("onboarding.otp.input-input").fill(CODE);
  await tabs(page).waitFor();
}

test("after a sign-out the next user finds nothing of the last one", async () => {
  const [last, next] = [await createUser(NAME), await createUser("Omar Bell")];
  const page = await open("/recents", last);
  await page.getByText("Lakeside Clinic").first().waitFor();
  await page.evaluate((choices) => {
    for (const [name, record] of Object.entries(choices))
      localStorage.setItem(`mavu.stores\\mavu.store.${name}`, JSON.stringify(record));
  }, CHOICES);
  await page.reload();
  await page.getByRole("tab", { name: "Dialer" }).click();
  await page.waitForFunction(() => window.__phone.calls && window.__phone.app);

  const userId = await page.evaluate(() => {
    const session = localStorage.getItem("mavu.auth.session\\mavu-auth_session_data") ?? "{}";
    return (JSON.parse(session) as { user: { externalId: string } }).user.externalId;
  });
  const traces = [NAME, last.slice(1), userId, FRIEND.slice(1), GREETING];
  const found = async () => {
    const entries = await stored(page);
    return traces.flatMap((trace) => entries.filter((entry) => entry.includes(trace)));
  };
  expect((await found()).length).toBeGreaterThan(4);

  await page.evaluate((number) => void window.__phone.calls.start(number, "dialer"), FRIEND);
  await page.getByRole("button", { name: "End call" }).waitFor();
  await page.evaluate(() => window.__phone.app.signOut());
  await page.waitForURL("**/welcome");
  expect(await found()).toEqual([]);
  expect(await page.evaluate(() => window.__phone.calls.list().calls)).toEqual([]);
  expect(await page.getByRole("button", { name: "End call" }).count()).toBe(0);
  expect(await page.evaluate(() => window.__phone.crashReporter.user())).toBeNull();

  // Both users have the same history, so a list shown before the backend answers would be the last user's.
  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  await page.route("**/calls/recent*", async (route) => {
    await held;
    await route.continue();
  });
  await signInByHand(page, next);
  await page.waitForURL("**/recents");
  expect(await page.getByText("Lakeside Clinic").count()).toBe(0);
  answer();
  await page.getByText("Lakeside Clinic").first().waitFor();
  expect(await found()).toEqual([]);
});

test("after a session that the service ended, the next user can be called", async () => {
  const [last, next] = [await createUser(NAME), await createUser("Omar Bell")];
  const page = await open("/recents", last);
  await page.getByText("Lakeside Clinic").first().waitFor();
  await page.route(/\/api\/auth\/(token|get-session)/, (route) => route.fulfill({ status: 401, json: {} }));
  await page.reload();
  await page.waitForURL("**/welcome");
  await page.unroute(/\/api\/auth\/(token|get-session)/);

  await signInByHand(page, next);
  const call = () => service.line(next, { do: "call-in", number: FRIEND }).then(() => "rings", String);
  await expect.poll(call).toBe("rings");
  await page.getByRole("alertdialog", { name: /^Incoming call from/ }).waitFor();
});

test("a session that ends during a call cuts off nobody, and is left after it", async () => {
  const page = await open("/recents", await createUser());
  await page.waitForFunction(() => window.__phone?.calls !== undefined);
  await page.evaluate((number) => window.__phone.calls.start(number), FRIEND);
  await page.getByText("Call connected").first().waitFor();
  await page.route(/\/api\//, (route) => route.fulfill({ status: 401, json: { code: "UNAUTHORIZED" } }));
  const refused = page.waitForResponse(/\/api\/auth\/(token|get-session)/);
  await page.evaluate(() => window.__phone.appState.set("background"));
  await page.evaluate(() => window.__phone.appState.set("active"));
  await refused;
  await page.waitForTimeout(1000);
  await page.evaluate(() => window.__phone.line.say("Are you still there?"));
  await page.getByText("Are you still there?").first().waitFor();

  await page.getByRole("button", { name: "End call" }).click();
  await page.getByRole("button", { name: "Dismiss" }).click();
  await page.waitForURL("**/welcome");
});

test("a sign-out in another tab leaves nothing of the user in this one, but its call", async () => {
  const page = await open("/recents", await createUser());
  await page.getByText("Lakeside Clinic").first().waitFor();
  await page.evaluate((number) => window.__phone.calls.start(number), FRIEND);
  await page.getByText("Call connected").first().waitFor();
  const other = await page.context().newPage();
  await other.goto(page.url());
  await other.waitForFunction(() => window.__phone?.app !== undefined);
  await other.evaluate(() => window.__phone.app.signOut());
  await other.waitForURL("**/welcome");

  await page.evaluate(() => window.__phone.line.say("Are you still there?"));
  await page.getByText("Are you still there?").first().waitFor();
  await page.getByRole("button", { name: "End call" }).click();
  await page.getByRole("button", { name: "Dismiss" }).click();
  await page.waitForURL("**/welcome");
});
