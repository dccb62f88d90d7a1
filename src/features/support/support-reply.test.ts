import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { type ToastAction, toast } from "#/src/design-system/toast";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { getSupportState, supportActions, useSupportStore } from "#/src/services/support/support-store";
import { createSupportBurstState, handleSupportReply } from "./support-reply";

const router = vi.hoisted(() => ({ navigate: vi.fn() }));
vi.mock("expo-router", () => ({ router }));

const info = vi.spyOn(toast, "info");
const wasDelivered = vi.spyOn(MavuAppBridge, "wasSupportPushDelivered");

beforeEach(() => {
  vi.useFakeTimers();
  useSupportStore.setState(useSupportStore.getInitialState(), true);
});
afterEach(() => {
  vi.useRealTimers();
  vi.clearAllMocks();
  wasDelivered.mockReturnValue(false);
});

const reply = (conversation = "a", message = "Hello there", more = {}) => ({
  user_id: "u",
  conversation_id: conversation,
  message,
  author_name: "Ann",
  author_type: "admin",
  ...more,
});

async function receive(payload: unknown, burst = createSupportBurstState()) {
  const handled = handleSupportReply(payload, { burst });
  await vi.advanceTimersByTimeAsync(250);
  await handled;
}
const shown = () => info.mock.calls.map(([title, options]) => [title, options?.description]);

it.each([
  null,
  reply("a", "x", { author_type: "user" }),
  reply("a", "x", { conversation_id: 12 }),
  reply("a", "x", { message: undefined }),
  reply("a", "x", { author_name: null }),
])("drops what is no reply: %j", async (payload) => {
  await receive(payload);
  expect([getSupportState().unreadCount, shown()]).toEqual([0, []]);
});

it("counts replies in quick succession in one toast, which leads to them", async () => {
  const burst = createSupportBurstState();
  const openNewest = () => {
    const action = info.mock.lastCall?.[1]?.action as ToastAction;
    action.onClick();
  };
  await receive(reply(), burst);
  await receive(reply("a", ""), burst);
  openNewest();
  expect(router.navigate).toHaveBeenLastCalledWith({
    pathname: "/support",
    params: { mode: "conversation", id: "a" },
  });
  await receive(reply("b"), burst);
  await receive(reply("b"), burst);
  openNewest();
  expect(router.navigate).toHaveBeenLastCalledWith({ pathname: "/support", params: undefined });
  await vi.advanceTimersByTimeAsync(2750);
  await receive(reply(), burst);
  expect(shown()).toEqual([
    ["New Message from Mavu Support", "Hello there"],
    ["2 new support replies", "New support reply"],
    ["3 new support replies", "Open Support to view them."],
    ["4 new support replies", "Open Support to view them."],
    ["New Message from Mavu Support", "Hello there"],
  ]);
  expect(getSupportState().unreadCount).toBe(5);
});

it("says nothing of a conversation that is open, or opens while it waits", async () => {
  supportActions.markDeepLinkedConversation("a");
  await receive(reply());
  expect(getSupportState().unreadCount).toBe(0);
  await receive(reply("b"));
  expect(getSupportState().unreadCount).toBe(1);

  const handled = handleSupportReply(reply("b"), { burst: createSupportBurstState() });
  supportActions.enterScreen();
  await vi.advanceTimersByTimeAsync(250);
  await handled;
  expect([getSupportState().unreadCount, info.mock.calls.length]).toEqual([1, 1]);
});

it("only counts a reply that the phone has shown already", async () => {
  wasDelivered.mockImplementation((key) => key === "a||Hello there");
  await receive(reply());
  expect([getSupportState().unreadCount, shown()]).toEqual([1, []]);
  wasDelivered.mockImplementation(() => {
    throw new Error("no bridge");
  });
  await receive(reply());
  expect([getSupportState().unreadCount, shown().length]).toEqual([2, 1]);
});
