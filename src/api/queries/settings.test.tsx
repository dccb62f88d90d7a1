// @vitest-environment jsdom
import { onlineManager } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { createTestBackend, refusal } from "../testing";
import type { UserSettings } from "../types";
import {
  getSettingsFromCache,
  useChangeDictionary,
  usePatchSettings,
  useSetLanguage,
  useSettings,
} from "./settings";

/** Settings whose changes are answered one by one, when the test says so. */
function setUp() {
  const stored: UserSettings = { block_spam_calls: false, show_profanities: true, voicemail_greeting: "a" };
  const waiting: ((accept: boolean) => void)[] = [];
  const backend = createTestBackend({
    "GET /settings": () => {
      if (!onlineManager.isOnline()) throw new TypeError("Failed to fetch");
      return stored;
    },
    "PATCH /settings": async (request: Request) => {
      if (!onlineManager.isOnline()) throw new TypeError("Failed to fetch");
      const body = await request.json();
      const isAccepted = await new Promise((resolve) => waiting.push(resolve));
      return isAccepted ? Object.assign(stored, body) : refusal(422);
    },
  });
  const { result } = renderHook(
    () => ({
      shown: useSettings((settings) => settings).data,
      patch: usePatchSettings(),
      language: useSetLanguage(),
      dictionary: useChangeDictionary(),
    }),
    { wrapper: backend.wrapper },
  );
  const answer = async (accept: boolean) => {
    await waitFor(() => expect(waiting).not.toHaveLength(0));
    await act(async () => waiting.shift()?.(accept));
  };
  const patch = (body: UserSettings) => act(async () => result.current.patch.mutate({ body }));
  const expectShown = (expected: UserSettings) =>
    waitFor(() => expect(result.current.shown).toMatchObject(expected));
  return { ...backend, result, stored, answer, patch, expectShown };
}

afterEach(() => onlineManager.setOnline(true));

it("shows a change at once, and takes back exactly what is refused", async () => {
  const { result, patch, answer, lines, expectShown } = setUp();
  expect(result.current.shown).toBeUndefined();
  await waitFor(() => expect(result.current.shown).toBeDefined());

  await patch({ block_spam_calls: true });
  await patch({ show_profanities: false });
  await expectShown({ block_spam_calls: true, show_profanities: false });

  await answer(false);
  await expectShown({ block_spam_calls: false, show_profanities: false });
  expect(lines().filter((line) => line === "GET /settings")).toHaveLength(1);

  await answer(true);
  await waitFor(() => expect(lines().filter((line) => line === "GET /settings")).toHaveLength(2));
  await expectShown({ block_spam_calls: false, show_profanities: false });
});

it("goes back to what was saved when several changes of one setting are refused", async () => {
  const { result, patch, answer, expectShown } = setUp();
  await waitFor(() => expect(result.current.shown).toBeDefined());
  await patch({ voicemail_greeting: "b" });
  await patch({ voicemail_greeting: "c" });
  await answer(false);
  await expectShown({ voicemail_greeting: "c" });
  await answer(false);
  await expectShown({ voicemail_greeting: "a" });
});

it("sends changes in the order in which they were made", async () => {
  const { result, patch, answer, sent, stored } = setUp();
  await waitFor(() => expect(result.current.shown).toBeDefined());
  await patch({ block_spam_calls: true });
  await act(async () => result.current.language.mutate({ language: "es-US" }));
  await patch({ block_spam_calls: false });
  expect(getSettingsFromCache()).toMatchObject({ speech_to_text: "es-US", block_spam_calls: false });
  for (let count = 0; count < 3; count++) await answer(true);
  expect(sent.flatMap(({ line, body }) => (line.startsWith("PATCH") ? [body] : []))).toEqual([
    { block_spam_calls: true },
    { tts_language: "es-US", stt_language: "es-US" },
    { block_spam_calls: false },
  ]);
  expect(stored.block_spam_calls).toBe(false);
});

it("keeps showing a change on its way when the settings are fetched meanwhile", async () => {
  const { result, patch, answer, expectShown, queryClient, stored } = setUp();
  await waitFor(() => expect(result.current.shown).toBeDefined());
  await patch({ block_spam_calls: true });
  await patch({ show_profanities: false });
  stored.voicemail_greeting = "changed on another phone";
  await act(() => queryClient.refetchQueries());
  expect(getSettingsFromCache()).toEqual({
    block_spam_calls: true,
    show_profanities: false,
    voicemail_greeting: "changed on another phone",
  });

  await answer(false);
  await expectShown({ block_spam_calls: false, show_profanities: false });
  await answer(true);
  await waitFor(() => expect(result.current.patch.isSuccess).toBe(true));
  await expectShown({ block_spam_calls: false, show_profanities: false });
});

it("keeps a change made without a network and sends it later", async () => {
  const { result, patch, answer, expectShown } = setUp();
  await waitFor(() => expect(result.current.shown).toBeDefined());
  onlineManager.setOnline(false);
  await patch({ block_spam_calls: true });
  await waitFor(() => expect(result.current.patch.isPaused).toBe(true));
  await expectShown({ block_spam_calls: true });
  onlineManager.setOnline(true);
  await answer(true);
  await waitFor(() => expect(result.current.patch.isSuccess).toBe(true));
  await expectShown({ block_spam_calls: true });
});

it("takes no word from the dictionary that another phone has added meanwhile", async () => {
  const { result, answer, expectShown, stored } = setUp();
  stored.personal_dictionary = ["beta", "alpha"];
  await waitFor(() => expect(result.current.shown).toBeDefined());
  onlineManager.setOnline(false);
  await act(async () => result.current.dictionary.mutate({ added: ["gamma"], removed: [] }));
  await act(async () => result.current.dictionary.mutate({ added: [], removed: ["alpha"] }));
  await expectShown({ personal_dictionary: ["gamma", "beta"] });

  stored.personal_dictionary = ["delta", "beta", "alpha"];
  onlineManager.setOnline(true);
  await answer(true);
  await answer(true);
  await expectShown({ personal_dictionary: ["gamma", "delta", "beta"] });
  expect(stored.personal_dictionary).toEqual(["gamma", "delta", "beta"]);
});
