/*
 * Runs the three receive handlers on sample payloads and checks the title, text, channel and data
 * of what the app posts. Scheduling and the two list refreshes are spies, while number formatting
 * runs through the platform modules. Contact lookup answers null unless a case queues something
 * else.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { refetchRecentCalls } from "#/src/api/queries/calls";
import { refetchVoicemailsList } from "#/src/api/queries/voicemails";
import { MavuContactsModule } from "#/src/platform/contacts";
import { scheduleNotificationAsync } from "#/src/platform/notifications";
import { MavuRtc } from "#/src/platform/rtc";
import { handleGeneralReceived, handleMissedCallReceived, handleVoicemailReceived } from "./local-display";

// Swaps out scheduling only. The module's other exports stay real, because the code under test may
// reach them through its imports.
vi.mock("#/src/platform/notifications", async (importOriginal) => ({
  ...(await importOriginal<object>()),
  scheduleNotificationAsync: vi.fn(async () => "1"),
}));
vi.mock("#/src/api/queries/calls", () => ({ refetchRecentCalls: vi.fn(async () => {}) }));
vi.mock("#/src/api/queries/voicemails", () => ({ refetchVoicemailsList: vi.fn(async () => {}) }));

/**
 * Reads the newest call alone, so a case that runs several handlers has to check after each one.
 */
const posted = () => vi.mocked(scheduleNotificationAsync).mock.lastCall?.[0];
const lookup = vi.spyOn(MavuRtc, "lookupContact");

beforeEach(() => {
  vi.mocked(scheduleNotificationAsync).mockClear();
  vi.mocked(refetchRecentCalls).mockClear();
  vi.mocked(refetchVoicemailsList).mockClear();
  // The reset also drops answers that an earlier case queued but did not use up.
  lookup.mockReset().mockResolvedValue(null);
});

it("shows a missed call under the contact's name, else the number, else as unknown", async () => {
  lookup.mockResolvedValueOnce({ name: "Ann" });
  // The empty callSid must leave no callSid key in the posted data.
  await handleMissedCallReceived({ number: "+12125550142", callSid: "" });
  expect(posted()).toEqual({
    content: {
      title: "Ann",
      body: "Missed call",
      sound: true,
      data: {
        type: "missed_call",
        number: "+12125550142",
        localNotificationSource: "backend_call_notification",
      },
    },
    trigger: { channelId: "missed-calls" },
  });
  // Neither a failed refresh nor a failed lookup may stop the display; the title then falls back
  // to the formatted number.
  vi.mocked(refetchRecentCalls).mockRejectedValueOnce(new Error("offline"));
  lookup.mockRejectedValueOnce(new Error("no permission"));
  await handleMissedCallReceived({ number: "+12125550142" });
  expect(posted()?.content.title).toBe("(212) 555-0142");
  await handleMissedCallReceived({});
  expect(posted()?.content.title).toBe("Unknown phone");
});

it("shows the plain number when the phone cannot format it", async () => {
  vi.spyOn(MavuContactsModule, "formatNational").mockImplementationOnce(() => {
    throw new Error("no such region");
  });
  await handleVoicemailReceived({ type: "voicemail", number: "+12125550142", deepLink: "/voicemail/7" });
  expect(posted()?.content).toMatchObject({ title: "+12125550142", data: { deepLink: "/voicemail/7" } });
  expect(refetchVoicemailsList).toHaveBeenCalledOnce();
});

it("shows no voicemail without a caller", async () => {
  // The payload is turned down before the refreshes start, so the lists stay untouched too.
  await handleVoicemailReceived({ type: "voicemail" });
  expect(scheduleNotificationAsync).not.toHaveBeenCalled();
  expect(refetchRecentCalls).not.toHaveBeenCalled();
});

// Each row holds the payload, then the expected channel, title and body. An empty title stays
// empty, since defaults replace only undefined, and "news" lands in the general channel.
it.each([
  [{ type: "support", title: "", body: "Hi" }, "support", "", "Hi"],
  [{ type: "communication" }, "communication", "Mavu", ""],
  [{ type: "news", title: "New" }, "general", "New", ""],
])("shows %j in its channel", async (data, channelId, title, body) => {
  await handleGeneralReceived(data);
  expect(posted()).toMatchObject({ content: { title, body }, trigger: { channelId } });
});
