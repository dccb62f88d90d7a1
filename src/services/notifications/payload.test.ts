/*
 * Checks how a notification's data and type are read from content or delivered payload, and how
 * support pushes name their conversation and replies. The cases build bare notifications with one
 * helper and feed them straight to the readers.
 */
import { describe, expect, it } from "vitest";
import {
  getNotificationData,
  getNotificationPayloadType,
  getNotificationType,
  normalizeNotificationData,
} from "./payload";
import { getIntercomDeliveredReplyKeys, getIntercomTapConversationId, isIntercomPush } from "./support-push";

/**
 * The second argument stands for what the push service delivered; without it the trigger is null,
 * as if there were nothing but the content.
 */
const received = (data: unknown, payload?: unknown) => ({
  request: { identifier: "1", content: { data }, trigger: payload ? { type: "push", payload } : null },
});

describe("the type of a notification", () => {
  // Null and "" are passed over, and so is the action "x", which isn't a known type; the search
  // then goes on inside custom.
  it.each([
    ["the first field that is there", { type: null, notification_type: "voicemail" }, "voicemail"],
    [
      "a nested payload after an empty one",
      { type: "", action: "x", custom: { action: "general" } },
      "general",
    ],
    ["nothing in a list", ["missed_call"], undefined],
  ])("is %s", (_, data, type) => {
    const notification = received(data);
    expect(getNotificationType(notification)).toBe(type);
    // The readers take a tap's response as well as a bare notification.
    expect(getNotificationType({ notification })).toBe(type);
  });

  it("may stand in what the push service delivered", () => {
    // A list isn't accepted as data, so the delivered payload takes its place.
    const notification = received(["a list"], { custom: { type: "support" } });
    expect(getNotificationType(notification)).toBe("support");
    expect(getNotificationData(notification)).toEqual({ custom: { type: "support" } });
  });

  it("is any text for the handlers", () => {
    expect(getNotificationPayloadType({ type: "", notification_type: "voicemail" })).toBe("voicemail");
    expect(normalizeNotificationData({ action: "general", number: "1" })).toEqual({
      type: "general",
      action: "general",
      number: "1",
    });
    // Without a type the handlers get no data at all.
    expect(normalizeNotificationData({ number: "1" })).toBeUndefined();
  });
});

describe("a push of the support chat", () => {
  const push = { intercom_push_type: "notification", icm_cid: 42, author_name: "Ann" };

  // Each reply has a key with the author and one without. In the first row the "Ann:" prefix is
  // removed and the white space collapsed, which leaves "Hello there". An alert's text goes before
  // message, and an alert without text falls back to it. No text after the prefix, or no
  // conversation, gives no key.
  it.each([
    [{ aps: { alert: "Ann:  Hello\n there " } }, ["42|Ann|Hello there", "42||Hello there"]],
    [{ aps: { alert: { body: "Hi" } }, message: "no" }, ["42|Ann|Hi", "42||Hi"]],
    [{ aps: { alert: {} }, message: "Hi", author_name: undefined }, ["42||Hi"]],
    [{ body: "Ann:" }, []],
    [{ body: "Hi", icm_cid: undefined }, []],
  ])("names the reply in %j", (data, keys) => {
    const notification = received({ ...push, ...data });
    expect(isIntercomPush(notification)).toBe(true);
    expect(getIntercomDeliveredReplyKeys(notification)).toEqual(keys);
  });

  it("names its conversation, wherever it carries it", () => {
    expect(getIntercomTapConversationId({ notification: received(undefined, push) })).toBe("42");
    // A conversation id alone, without the push type, doesn't make it a support push.
    expect(getIntercomTapConversationId({ notification: received({ icm_cid: "42" }) })).toBeNull();
  });
});
