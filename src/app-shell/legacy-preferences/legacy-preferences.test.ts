// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";

/** What outlives the process: the former app's records, and this one's. */
const write = (instance: string, records: Record<string, object>) => {
  for (const [key, state] of Object.entries(records))
    localStorage.setItem(`${instance}\\${key}`, JSON.stringify({ state, version: 0 }));
};
const stored = (name: string) =>
  JSON.parse(localStorage.getItem(`mavu.stores\\mavu.store.${name}`) ?? "null")?.state;

async function start() {
  vi.resetModules();
  await import(".");
}

beforeEach(() => localStorage.clear());

it("takes a former install's preferences over, into the stores and their records", async () => {
  write("mmkv.default", {
    "quendo-datastore-storage": { autoSave: false },
    "quendo-settings-storage": { chatFontSize: 7 },
    "liveTranscribe-store": { showCallToAction: false, fontWeight: "heavy", fontSize: 1 },
    "quendo-flags-storage": {
      appearance: "dark",
      hasMadeDemoCall: true,
      postCallFeedbackModalLastShownAt: "1700000000000",
      referralPromotionLastShownAt: -1,
      referralPromotionLastSharedAt: 1_700_000_000_000,
    },
  });
  // A stored state that equals the defaults doesn't count as a choice of the user.
  write("mavu.stores", { "mavu.store.transcript-preferences": { saveCallTranscripts: true } });
  await start();

  const expected = {
    "transcript-preferences": { saveCallTranscripts: false, saveLiveTranscripts: true },
    "call-display-settings": { fontSize: 24, pipCaptionsEnabled: false },
    "live-transcribe-settings": {
      fontSize: 15,
      fontWeight: "400",
      isShakeToClearEnabled: true,
      autoStartTranscription: true,
      buttonDisplay: "full",
      buttonPosition: "right",
    },
    "call-ended-promotions": {
      hasMadeDemoCall: true,
      postCallFeedbackModalLastShownAt: null,
      referralPromotionLastShownAt: null,
      referralPromotionLastSharedAt: 1_700_000_000_000,
    },
    appearance: { preference: "dark" },
  };
  for (const [name, state] of Object.entries(expected)) expect(stored(name), name).toMatchObject(state);
  const { useAppearanceStore } = await import("#/src/features/settings/appearance-store");
  expect(useAppearanceStore.getState().preference).toBe("dark");
});

it.each([12, 0, 2.5, "3", null])(
  "takes no caption size from the former position %s",
  async (chatFontSize) => {
    write("mmkv.default", { "quendo-settings-storage": { chatFontSize } });
    await start();
    expect(stored("call-display-settings")).toBeUndefined();
  },
);

it("leaves the user's own choices, and unreadable records, alone", async () => {
  write("mmkv.default", {
    "quendo-settings-storage": { chatFontSize: 7 },
    "quendo-flags-storage": { appearance: "auto" },
  });
  localStorage.setItem("mmkv.default\\liveTranscribe-store", "{broken");
  write("mavu.stores", { "mavu.store.call-display-settings": { fontSize: 56 } });
  await start();
  expect(stored("call-display-settings")).toEqual({ fontSize: 56 });
  expect(stored("appearance")).toBeUndefined();
  expect(stored("live-transcribe-settings")).toBeUndefined();
});

it("runs once for an install", async () => {
  await start();
  expect(stored("legacy-preferences-migration")).toEqual({ imported: true });
  write("mmkv.default", { "quendo-flags-storage": { appearance: "dark" } });
  await start();
  expect(stored("appearance")).toBeUndefined();
});
