// @vitest-environment jsdom
import { expect, it, vi } from "vitest";
import { storeStorage } from "#/src/foundation/storage/store-storage";

async function startWith(records: Record<string, { state: object; version: number }>) {
  for (const [name, record] of Object.entries(records))
    storeStorage.set(`mavu.store.${name}`, JSON.stringify(record));
  vi.resetModules();
  return import("./preferences");
}

const stored = (name: string) => JSON.parse(storeStorage.getString(`mavu.store.${name}`) ?? "null");

it.each([
  [21, 22],
  [56, 56],
])("captions stored at size %i are shown at %i", async (fontSize, expected) => {
  const state = { fontSize, pipCaptionsEnabled: true };
  const { useCallDisplaySettingsStore, callDisplaySettingsActions } = await startWith({
    "call-display-settings": { state, version: 0 },
  });
  callDisplaySettingsActions.setPipCaptionsEnabled(true);
  expect(useCallDisplaySettingsStore.getState()).toMatchObject({
    fontSize: expected,
    pipCaptionsEnabled: false,
  });
  callDisplaySettingsActions.setFontSize(15);
  expect(stored("call-display-settings")).toMatchObject({
    state: { fontSize: 15, pipCaptionsEnabled: false },
    version: 0,
  });
});

it("completes quick replies of an earlier version", async () => {
  const { useQuickRepliesStore, quickRepliesActions, INITIAL_STATE } = await startWith({
    "quick-replies": { state: { intro: { message: "Hi!" } }, version: 0 },
  });
  expect(useQuickRepliesStore.getState()).toEqual({
    ...INITIAL_STATE,
    intro: { message: "Hi!", viewOnCallScreen: true, sendAsCallStarts: false },
  });
  quickRepliesActions.setViewOnCallScreen("wait", false);
  quickRepliesActions.setMessage("wait", "Wait");
  quickRepliesActions.resetMessage("wait");
  expect(stored("quick-replies")).toMatchObject({
    version: 1,
    state: { wait: { message: "Patience please. One moment while I type.", viewOnCallScreen: false } },
  });
});

it("knows the languages of calls by their exact tags", async () => {
  const { CALL_LANGUAGES, findCallLanguageLabel, toCallLanguageValue } = await startWith({});
  expect(new Set(CALL_LANGUAGES.map(({ value }) => value)).size).toBe(53);
  expect(findCallLanguageLabel("he-IL")).toBe("Hebrew");
  expect(findCallLanguageLabel("en-us")).toBeUndefined();
  expect(toCallLanguageValue("he-IL")).toBe("he-IL");
  expect(toCallLanguageValue("xx-XX")).toBeUndefined();
});
