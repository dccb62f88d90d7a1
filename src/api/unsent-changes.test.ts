import { type MutationOptions, onlineManager } from "@tanstack/react-query";
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { toast } from "#/src/design-system/toast";
import { change as changeAppState } from "#/src/platform/app-state/index.web";
import { openKeyValue } from "#/src/platform/key-value";
import {
  getRecentCallsQueryKey,
  getSettingsQueryKey,
  numberAcquireMutation,
  voicemailsListInfiniteQueryKey,
} from "./options";
import { deleteUserCallsChange, patchCallChange, userCallsDeletion } from "./queries/calls";
import { patchSettingsChange, setLanguageChange } from "./queries/settings";
import { updateUserChange } from "./queries/user";
import { deleteAllVoicemailsChange } from "./queries/voicemails";
import { createTestBackend, refusal, type TestAnswers } from "./testing";
import { keepUnsentChanges } from "./unsent-changes";

vi.mock("#/src/design-system/toast", () => ({ toast: { error: vi.fn() } }));

const storage = openKeyValue("unsent-changes-test");
const stored = () => storage.getAllKeys().map((key) => storage.getString(key));

let userId: string | undefined;

/** Answers as told, where there is a network. */
const online =
  (answer = () => Response.json({})) =>
  () => {
    if (!onlineManager.isOnline()) throw new TypeError("Failed to fetch");
    return answer();
  };

/** The app as it starts, with what its cache had stored. */
function startApp(answers: TestAnswers = {}) {
  const app = createTestBackend({
    "PATCH /settings": online(),
    "PATCH /users/me": online(),
    "DELETE /calls/bulk": online(),
    "PATCH /calls/b": online(),
    "DELETE /voicemails": online(),
    "DELETE /voicemails/v": online(),
    "DELETE /voicemails/w": online(),
    "POST /numbers/acquire": online(),
    ...answers,
  });
  const { client, queryClient } = app;
  const settingsKey = getSettingsQueryKey({ client });
  const recentsKey = getRecentCallsQueryKey({ client });
  queryClient.setQueryData(settingsKey, { block_spam_calls: false, speech_to_text: "en-US" });
  queryClient.setQueryData(recentsKey, [{ calls: [{ call_sid: "a" }] }, { calls: [{ call_sid: "b" }] }]);
  queryClient.setQueryData(voicemailsListInfiniteQueryKey({ client }), {
    pages: [{ data: [{ id: "v" }] }, { data: [{ id: "w" }] }],
  });
  keepUnsentChanges({ client, queryClient, storage, getUserId: () => userId });

  const mutations = queryClient.getMutationCache();
  return {
    ...app,
    /** Settles once the change waits for the network. */
    async change<Data, Variables, Shown>(
      options: MutationOptions<Data, Error, Variables, Shown>,
      variables: NoInfer<Variables>,
    ) {
      const mutation = mutations.build(queryClient, options);
      void mutation.execute(variables).catch(() => {});
      await vi.waitFor(() => expect(mutation.state.isPaused).toBe(true));
    },
    shown: () => [queryClient.getQueryData(settingsKey), queryClient.getQueryData(recentsKey)],
    async reconnect() {
      await vi.waitFor(() => expect(mutations.getAll().every(({ state }) => state.isPaused)).toBe(true));
      onlineManager.setOnline(true);
      await queryClient.resumePausedMutations();
      await vi.waitFor(() => expect(queryClient.isMutating()).toBe(0));
    },
  };
}

/** Makes changes without a network, and closes the app before they are sent. */
async function leaveChanges() {
  const { client, change } = startApp();
  await change(patchSettingsChange(client), { body: { block_spam_calls: true } });
  await change(setLanguageChange(client), { language: "es-US" });
  await change(deleteUserCallsChange(client), { body: { call_sids: ["a"] } });
  await change(patchCallChange(client), { path: { id: "b" }, body: { vote: 2 } });
  await change(patchSettingsChange(client), { body: { block_spam_calls: false, show_profanities: true } });
}

beforeEach(() => {
  userId = "ann";
  onlineManager.setOnline(false);
});

afterEach(() => {
  storage.clearAll();
  onlineManager.setOnline(true);
  vi.clearAllMocks();
});

it("shows after a restart what still waits, and sends it in the order in which it was made", async () => {
  await leaveChanges();
  const app = startApp();
  await vi.waitFor(() =>
    expect(app.shown()).toEqual([
      { block_spam_calls: false, show_profanities: true, speech_to_text: "es-US", text_to_speech: "es-US" },
      [{ calls: [{ call_sid: "b" }] }],
    ]),
  );

  app.sent.length = 0;
  await app.reconnect();
  const bodies = (line: string) =>
    app.sent.filter((request) => request.line === line).map(({ body }) => body);
  expect(bodies("PATCH /settings")).toEqual([
    { block_spam_calls: true },
    { tts_language: "es-US", stt_language: "es-US" },
    { block_spam_calls: false, show_profanities: true },
  ]);
  expect(bodies("DELETE /calls/bulk")).toEqual([{ call_sids: ["a"] }]);
  expect(bodies("PATCH /calls/b")).toEqual([{ vote: 2 }]);
  expect(stored()).toEqual([]);
});

it.each([
  ["once there is a network again", false],
  ["after a restart", true],
])("deletes %s the calls and messages that its user saw, and no later ones", async (_when, restarts) => {
  const first = startApp();
  await first.change(userCallsDeletion(first.client), { body: { call_sids: ["a", "b"] }, isAll: true });
  await first.change(deleteAllVoicemailsChange(first.client), { ids: ["v", "w"], isAll: true });
  const app = restarts ? startApp() : first;
  app.sent.length = 0;
  await app.reconnect();
  expect(new Set(app.sent.map(({ line, body }) => `${line} ${JSON.stringify(body)}`))).toEqual(
    new Set([
      'DELETE /calls/bulk {"call_sids":["a","b"]}',
      "DELETE /voicemails/v undefined",
      "DELETE /voicemails/w undefined",
    ]),
  );
});

it.each([
  ["no answer comes", ""],
  ["the app is left before an answer comes", "leaves"],
  ["the app is closed before an answer comes", "restarts"],
])('says "all" once and not for long, and names what its user saw when %s', async (_why, what) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  onlineManager.setOnline(true);
  const asked: Request[] = [];
  const first = startApp({
    "DELETE /voicemails": (request: Request) => {
      asked.push(request);
      return new Promise(() => {});
    },
  });
  const mutations = first.queryClient.getMutationCache();
  const deletion = mutations.build(first.queryClient, deleteAllVoicemailsChange(first.client));
  void deletion.execute({ ids: ["v", "w"], isAll: true });
  await vi.waitFor(() => expect(first.lines()).toContain("DELETE /voicemails"));
  if (what === "leaves") {
    changeAppState("background");
    changeAppState("active");
    expect(asked[0]?.signal.aborted).toBe(true);
  }
  const restarts = what === "restarts";
  const apps = restarts ? [first, startApp()] : [first];
  await vi.waitFor(() =>
    expect(apps.flatMap(({ lines }) => lines())).toEqual([
      "DELETE /voicemails",
      "DELETE /voicemails/v",
      "DELETE /voicemails/w",
    ]),
  );
  expect(asked.map(({ signal }) => signal.aborted)).toEqual([!restarts]);
});

it("sends what waited through a network that lets nothing pass at first, such as a hotspot's", async () => {
  let isOpen = false;
  const { client, change, reconnect, sent } = startApp({
    "PATCH /settings": online(() => (isOpen ? Response.json({}) : new Response("<html>"))),
  });
  await change(patchSettingsChange(client), { body: { block_spam_calls: true } });
  sent.length = 0;
  const saved = reconnect();
  await vi.waitFor(() => expect(sent.length).toBeGreaterThan(3));
  isOpen = true;
  await saved;
  expect(stored()).toEqual([]);
});

it("sends nothing for another user, and forgets it", async () => {
  await leaveChanges();
  userId = "bob";
  onlineManager.setOnline(true);
  const { sent } = startApp();
  expect(stored()).toEqual([]);
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(sent).toEqual([]);
});

it("forgets at a sign-out what waits, and what is being tried again", async () => {
  await leaveChanges();
  onlineManager.setOnline(true);
  let attempts = 0;
  const { queryClient, lines } = startApp({
    "PATCH /settings": () => {
      attempts++;
      throw new TypeError("Failed to fetch");
    },
  });
  await vi.waitFor(() => expect(attempts).toBeGreaterThan(3));
  expect(stored()).toHaveLength(1);

  userId = undefined;
  queryClient.clear();
  expect(stored()).toEqual([]);
  userId = "bob";
  const count = lines().length;
  await new Promise((resolve) => setTimeout(resolve, 10));
  expect(lines()).toHaveLength(count);
  expect(toast.error).not.toHaveBeenCalled();
});

it("tells of a change that is refused after the restart", async () => {
  await leaveChanges();
  const app = startApp({
    "PATCH /settings": online(() => refusal(422)),
    "DELETE /calls/bulk": online(() => refusal(404)),
  });
  await app.reconnect();
  expect(toast.error).toHaveBeenCalledTimes(3);
  expect(app.shown()[0]).toEqual({ block_spam_calls: false, speech_to_text: "en-US" });
  expect(stored()).toEqual([]);
});

it("stores neither secrets nor what can't be repeated", async () => {
  const { client, change } = startApp();
  await change(updateUserChange(client), { body: { ssn: "6789" } });
  await change({ ...numberAcquireMutation({ client }), mutationKey: ["numberAcquire"] }, {});
  await change({ ...updateUserChange(client), meta: { silent: true } }, { body: { name: "Ann" } });
  expect(stored()).toEqual([]);
  await change(updateUserChange(client), { body: { name: "Ann" } });
  expect(stored()).toEqual([expect.stringContaining("Ann")]);
});
