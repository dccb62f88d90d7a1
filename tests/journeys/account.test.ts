import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import { steerService } from "#/server/steer";
import type {} from "#/src/app-shell/app-controls";
import type {} from "#/src/db/provider";
import { button, phoneForEachTest } from "./phone";

const open = phoneForEachTest();
const service = steerService();

const NOW = 1_790_000_000;

/** Words of both kinds under the user's id, and how many of them there are. */
async function keepWords(page: Page): Promise<() => Promise<number>> {
  await page.waitForFunction(() => window.__phone?.database !== undefined);
  const userId = await page.evaluate(() => {
    const session = localStorage.getItem("mavu.auth.session\\mavu-auth_session_data") ?? "{}";
    return (JSON.parse(session) as { user: { externalId: string } }).user.externalId;
  });
  await page.evaluate(
    async ([user, now]) => {
      const { callsRepo, ltSessionsRepo, ltMessagesRepo, voicemailRepo } = window.__phone.database;
      const line = { uid: "line", text: "My secret", userId: user, createdAt: now };
      const call = { uid: "call", userUid: user, startTime: now };
      await callsRepo.saveTranscript(call, [{ ...line, callUid: "call" }]);
      await callsRepo.save({ ...call, uid: "silent" });
      await ltSessionsRepo.save({ uid: "visit", userId: user, createdAt: now });
      await ltMessagesRepo.saveBatch([{ ...line, sessionUid: "visit" }]);
      await voicemailRepo.save({ uid: "voicemail", userId: user, transcriptionText: "My secret" });
    },
    [userId, NOW] as const,
  );
  return () =>
    page.evaluate(async (user) => {
      const { callsRepo, messagesRepo, ltSessionsRepo, ltMessagesRepo, voicemailRepo } =
        window.__phone.database;
      const found = await Promise.all([
        callsRepo.getById("call"),
        callsRepo.getById("silent"),
        messagesRepo.getByCall("call").then(([line]) => line),
        ltSessionsRepo.getById("visit"),
        ltMessagesRepo.getBySession("visit").then(([line]) => line),
        voicemailRepo.get(user, "voicemail"),
      ]);
      return found.filter(Boolean).length;
    }, userId);
}

test("who deletes the account leaves nothing on the phone, and a refusal changes nothing", async () => {
  const name = "Zelda Quartz";
  const user = await createUser(name);
  const page = await open("/delete-account/feedback", user);
  const countWords = await keepWords(page);
  expect(await countWords()).toBe(6);

  await page.getByRole("radio", { name: "Other" }).tap();
  await page.getByPlaceholder("Tell us more").fill("  Moving abroad ");
  await button(page, "Continue").tap();
  const confirm = page.getByTestId("delete-account-confirm-delete");
  // A developer's build may ask about call forwarding first.
  await page.getByText(/^(Enabled call forwarding\?|What to expect after deletion)$/).waitFor();
  if ((await confirm.count()) === 0) await page.getByTestId("delete-account-unlink-number-continue").tap();

  await service.rule({ path: "/users/account", status: 500, times: 1, phoneNumber: user });
  const refused = page.waitForResponse(/\/users\/account$/);
  await confirm.tap();
  await refused;
  await expect.poll(() => confirm.isEnabled()).toBe(true);
  expect(await countWords()).toBe(6);

  // The service deletes the account, and its answer is lost with the network, which is back at once.
  await page.route(
    /\/users\/account$/,
    async (route) => {
      await route.fetch();
      await page.waitForTimeout(800);
      await route.abort();
      await page.evaluate(() => ["offline", "online"].map((name) => dispatchEvent(new Event(name))));
    },
    { times: 1 },
  );
  const sent = page.waitForRequest(/\/users\/account$/);
  await confirm.tap();
  expect((await sent).postDataJSON()).toEqual({ feedback: "Other", other_feedback: "Moving abroad" });
  // The deletion can't be cancelled any more.
  await button(page, "Close").tap();
  await page.evaluate(() => history.back());
  await page.getByText("Your account has been deleted.").waitFor();
  await expect.poll(countWords).toBe(0);
  const left = await page.evaluate(() => JSON.stringify({ ...localStorage }));
  for (const trace of [name, user.slice(1), "Moving abroad"]) expect(left).not.toContain(trace);

  await button(page, "Close").tap();
  await page.waitForURL("**/welcome");
});

test("an answer of the support team reaches its user in the chat, and outside it", async () => {
  const page = await open("/profile-email", await createUser());
  const address = page.getByTestId("profile.email-change.email");
  await expect.poll(() => address.inputValue()).toContain("@");
  await address.fill("casey@new.example");
  await button(page, "Confirm").tap();
  await address.waitFor({ state: "detached" });

  await page.goto(new URL("/support", page.url()).href);
  const chat = page.frameLocator("iframe");
  await chat.getByLabel("Message").fill("Do you read this?");
  await chat.getByRole("button", { name: "Send" }).tap();
  await chat.getByText(/^Thanks for writing!/).waitFor();
  await chat.getByLabel("Message").fill("And this?");
  await chat.getByRole("button", { name: "Send" }).tap();
  await button(page, "Close").tap();
  await page.getByRole("heading", { name: "Recents" }).waitFor();

  await page.getByText("New Message from Mavu Support").waitFor();
  await button(page, "Open").tap();
  // By itself, it would stay for eight seconds.
  await page.getByText("New Message from Mavu Support").waitFor({ state: "detached", timeout: 6000 });
  await chat.getByText(/^I see\. Could you tell me/).waitFor();
});

test("a page in the app can neither reach the app nor take its place", async () => {
  const page = await open("/support", await createUser());
  await page.frameLocator("iframe").getByLabel("Message").waitFor();
  const frame = page.frames().find((each) => each.parentFrame() !== null);
  const outcomes = await frame?.evaluate(() =>
    [
      () => localStorage.length,
      () => window.parent.document.title,
      () => top?.location.assign("/dialer"),
    ].map((attempt) => {
      try {
        attempt();
        return "done";
      } catch {
        return "refused";
      }
    }),
  );
  expect(outcomes).toEqual(["refused", "refused", "refused"]);
  await page.goto(new URL("/webview?url=https%3A%2F%2Fany.example&title=Prize", page.url()).href);
  await page.getByText("This link can't be opened").waitFor();
  expect(await page.getByText("Prize").count()).toBe(0);
});
