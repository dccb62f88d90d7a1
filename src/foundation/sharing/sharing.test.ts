/*
 * Checks sharing from the public functions down through the real adapter, with the share sheet and
 * the opening of links faked. The order matters: the first test needs the module without a
 * configuration, and then sets the one that the later tests use. Outcomes are read from the
 * returned status, the analytics event and the logged warning.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { readCacheFile } from "#/src/platform/cache-files/index.web";
import { linking } from "#/src/platform/linking";
import { shareSheet } from "#/src/platform/share-sheet";
import type { Logger } from "../logger";
import { getSignOutResets } from "../storage/sign-out-resets";
import { configureSharing, shareFile, shareText, shareToSMS, writeShareFile } from ".";
import { shareSheetAdapter } from "./share-sheet-adapter";

/**
 * Sharing calls no other method of the logger, so this much is enough behind the cast below.
 */
const logger = { warn: vi.fn() };
const trackShareInitiated = vi.fn();

// Restoring puts the spied functions back; clearing empties the calls recorded by the two mocks
// above, which live as long as the file.
beforeEach(() => {
  vi.restoreAllMocks();
  vi.clearAllMocks();
});

it("names what is missing when used before start-up", async () => {
  // The configuration is looked up inside an async function, so its absence shows as a rejected
  // promise and not as a throw.
  await expect(shareText({ context: "referral" })).rejects.toThrow(
    "sharing not configured — call configureSharing() at app startup",
  );
  configureSharing({
    logger: logger as unknown as Logger,
    analytics: { trackShareInitiated },
    adapter: shareSheetAdapter,
  });
});

it("tells where a file went", async () => {
  const open = vi.spyOn(shareSheet, "open").mockResolvedValue({ target: "notes" });
  const file = { path: "file:///cache/a.txt", mimeType: "text/plain", subject: "A", message: "B" };
  expect(await shareFile({ context: "voicemail-detail", ...file })).toBe("completed");
  // The adapter renames the fields for the share sheet: the path goes in as url and the MIME type
  // as type.
  expect(open).toHaveBeenCalledWith({
    url: file.path,
    type: "text/plain",
    subject: "A",
    message: "B",
    excludedActivityTypes: ["copyToPasteBoard"],
  });
  expect(trackShareInitiated).toHaveBeenCalledExactlyOnceWith({
    share_type: "voicemail-detail",
    share_target: "notes",
    share_result: "completed",
  });
});

// Covers a known code with an unrelated message, known words within a message, an unknown code,
// and a rejection that carries no value at all.
it.each([
  ["cancelled", { code: "E_CANCELLED", message: "whatever" }],
  ["cancelled", new Error("Oops: User canceled it")],
  ["cancelled", new Error("User did not share")],
  ["failed", { code: "E_OTHER", message: "no app" }],
  ["failed", undefined],
])("is %s after %o", async (status, error) => {
  vi.spyOn(shareSheet, "open").mockRejectedValue(error);
  expect(await shareText({ context: "referral", text: "Hi" })).toBe(status);
  // toStrictEqual tells a missing key from an undefined one, so this proves that share_target is
  // left out when there is no target.
  expect(trackShareInitiated.mock.calls).toStrictEqual([[{ share_type: "referral", share_result: status }]]);
  // A cancelled share is counted by analytics but isn't worth a warning.
  expect(logger.warn.mock.calls).toEqual(
    status === "failed" ? [["shareText failed", { context: "referral", error }]] : [],
  );
});

// Spaces around the number are trimmed and its plus sign stays bare, while "&" and "#" in the text
// are encoded. Without a recipient the link has an empty number.
it.each([
  [" +12125550123 ", "sms:+12125550123?body=Fish%20%26%20chips%20%231"],
  [undefined, "sms:?body=Fish%20%26%20chips%20%231"],
])("hands a whole text to the SMS composer for %s", async (recipient, link) => {
  const openURL = vi.spyOn(linking, "openURL").mockResolvedValue();
  expect(await shareToSMS({ context: "referral", text: "Fish & chips #1", recipient })).toBe("completed");
  expect(openURL).toHaveBeenCalledExactlyOnceWith(link);
});

it("reports a phone without a messaging app", async () => {
  vi.spyOn(linking, "openURL").mockRejectedValue(new Error("No Activity found"));
  expect(await shareToSMS({ context: "referral", text: "Hi" })).toBe("failed");
  // The target is known even though opening failed, because the adapter adds "sms" to the
  // classified error.
  expect(trackShareInitiated).toHaveBeenCalledWith({
    share_type: "referral",
    share_target: "sms",
    share_result: "failed",
  });
});

it("keeps one file of each name, only in the cache, and none after a sign-out", async () => {
  const path = await writeShareFile("Call 1.txt", "first");
  // The second write answers the same path and replaces the first text.
  expect(await writeShareFile("Call 1.txt", "second")).toBe(path);
  expect(readCacheFile(path)).toEqual({ name: "Call 1.txt", text: "second" });
  // This name leads out of the cache folder, so writing it must reject.
  await expect(writeShareFile("../databases/calls.txt", "x")).rejects.toThrow("Not a file name");
  // Runs what was registered for sign-out; importing the adapter above has added the deletion of
  // the shared files.
  for (const { reset } of getSignOutResets()) reset();
  expect(readCacheFile(path)).toBeUndefined();
});
