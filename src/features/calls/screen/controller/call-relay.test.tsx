// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, render } from "@testing-library/react";
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { MavuRtc } from "#/src/platform/rtc";
import { CallEndReason, CallError, CallState } from "#/src/platform/rtc/contract";
import { seedCallEntry } from "../../engine/build-call-entry";
import { callActions, useCallStore } from "../../engine/store";
import { type CallEntry, CallKind, MessageKind } from "../../engine/types";
import { showDetectedLanguagePrompt, showLanguageChangeRevertPrompt } from "../../events/language-prompts";
import { quickRepliesActions, useQuickRepliesStore } from "../../preferences";
import type { MavuRelayCallViewProps } from "../contract";
import { CallRelay } from "./call-relay";
import { useCallRelayContext } from "./call-relay-context";
import { CallRelayProvider } from "./call-relay-provider";
import { useActiveCallWithoutWords } from "./call-without-words";

const drawn: MavuRelayCallViewProps[] = [];
vi.mock("..", () => ({
  MavuRelayCallView: (props: MavuRelayCallViewProps) => {
    drawn.push(props);
    return null;
  },
}));

const view = () => drawn.at(-1) as MavuRelayCallViewProps;
const active = () => useCallStore.getState().calls.get("a");

const onOther = vi.fn();
function Other() {
  onOther(useCallRelayContext().title);
  return null;
}

function Screen() {
  const activeEntry = useActiveCallWithoutWords();
  return (
    activeEntry && (
      <I18nProvider i18n={i18n}>
        <CallRelayProvider activeEntry={activeEntry}>
          <CallRelay />
          <Other />
        </CallRelayProvider>
      </I18nProvider>
    )
  );
}

async function show(fields: Partial<CallEntry> = {}, settings: object = {}) {
  const backend = createTestBackend({ "GET /users/me": { id: "casey" }, "GET /settings": settings });
  callActions.addCall(
    "a",
    seedCallEntry({
      otherSideNumber: "+12125550123",
      callKind: CallKind.Relay,
      state: CallState.Connected,
      ...fields,
    }),
  );
  callActions.setActiveCallId("a");
  const screen = render(<Screen />, { wrapper: backend.wrapper });
  await act(() => vi.advanceTimersByTimeAsync(10));
  return screen;
}

function putOtherCall(): void {
  callActions.addCall(
    "b",
    seedCallEntry({ otherSideNumber: "+13125550107", callKind: CallKind.Relay, state: CallState.Connected }),
  );
  callActions.setActiveCallId("b");
}

const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

beforeEach(() => {
  vi.useFakeTimers();
  callActions.resetStore();
  useQuickRepliesStore.setState(useQuickRepliesStore.getInitialState());
  drawn.length = 0;
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it("draws nothing but the view anew for a word", async () => {
  await show();
  onOther.mockClear();
  const before = drawn.length;
  act(() =>
    callActions.addMessage("a", {
      kind: MessageKind.Segment,
      segmentId: "1",
      text: "Hello",
      sender: "",
      createdAt: 1,
      isFinal: false,
      trackId: "",
    }),
  );
  expect(view().messages.at(0)?.text).toBe("Hello");
  expect(drawn.length - before).toBe(1);
  expect(onOther).not.toHaveBeenCalled();
});

it("shows a message at once, and gives it back to its own call when it could not be sent", async () => {
  await show();
  let refuse = (_: Error) => {};
  vi.spyOn(MavuRtc, "sendChatMessage").mockReturnValue(
    new Promise((_, reject) => {
      refuse = reject;
    }),
  );
  act(() => view().onSendChatMessage({ text: "A table for two" }));
  expect(view().messages.at(0)).toMatchObject({ text: "A table for two", status: "sending" });
  act(() => {
    view().onComposerTextChange({ text: "please" });
    putOtherCall();
  });
  await act(async () => refuse(new Error("refused")));
  expect(view()).toMatchObject({ callName: "b", draft: "" });
  act(() => callActions.setActiveCallId("a"));
  expect(view().draft).toBe("A table for two please");
  expect(active()?.messages.size).toBe(0);
});

it("lets the user type on in another call that they took or fetched, not where the first one is gone", async () => {
  await show();
  act(() => {
    callActions.updateCall("a", { isOnHold: true });
    putOtherCall();
  });
  expect(view()).toMatchObject({ callName: "b", keepsTyping: true });
  act(() => {
    callActions.updateCall("a", { isOnHold: false });
    callActions.setActiveCallId("a");
    callActions.removeCall("b");
  });
  expect(view()).toMatchObject({ callName: "a", keepsTyping: false });
});

it("hangs up who was on hold only once one can have read that they are back", async () => {
  const endCall = vi
    .spyOn(MavuRtc, "endCall")
    .mockResolvedValue({ callId: "a", error: CallError.None, endReason: CallEndReason.User });
  await show();
  act(() => {
    callActions.updateCall("a", { isOnHold: true });
    putOtherCall();
  });
  act(() => {
    callActions.updateCall("a", { isOnHold: false });
    callActions.setActiveCallId("a");
    callActions.removeCall("b");
  });
  await wait(900);
  view().onEndCallPress();
  expect(endCall).not.toHaveBeenCalled();
  await wait(200);
  view().onEndCallPress();
  expect(endCall).toHaveBeenCalledExactlyOnceWith("a");
});

it("opens the keyboard once for a call of somebody who types, and not under the sheet", async () => {
  await show({ state: CallState.Connecting }, { communication_preference: "typing" });
  act(() => view().onCallOptionsPress());
  act(() => callActions.updateCall("a", { state: CallState.Connected }));
  expect(view()).toMatchObject({ keyboardOpenRequestId: 0, suppressKeyboardAvoidance: true });
  cleanup();
  await show({}, { communication_preference: "typing" });
  expect(view().keyboardOpenRequestId).toBe(1);
  act(() => callActions.updateCall("a", { state: CallState.Connecting }));
  act(() => callActions.updateCall("a", { state: CallState.Connected }));
  expect(view().keyboardOpenRequestId).toBe(1);
});

describe("the intro", () => {
  it("is offered for twenty seconds, counted from the answer", async () => {
    const { unmount } = await show({ introHumanAnsweredAt: Date.now() - 15_000 });
    expect(view()).toMatchObject({
      introPromptVisible: true,
      introMessage: "Hi, I am using text to communicate. Please be patient.",
    });
    await wait(5_000);
    expect(view().introPromptVisible).toBe(false);
    unmount();
    await show({ introHumanAnsweredAt: Date.now() - 25_000 });
    expect(drawn.at(-1)?.introPromptVisible).toBe(false);
  });

  it("goes out once by itself when the user wants that", async () => {
    const send = vi.spyOn(MavuRtc, "sendChatMessage").mockResolvedValue({ messageId: "m", sender: "casey" });
    quickRepliesActions.setSendAsCallStarts(true);
    quickRepliesActions.setMessage("intro", " I type. ");
    await show();
    expect(send).not.toHaveBeenCalled();
    act(() => callActions.markConnectedTime("a"));
    await wait(30_000);
    expect(send.mock.calls).toEqual([["a", "I type."]]);
    expect(drawn.some(({ introPromptVisible }) => introPromptVisible)).toBe(false);
  });
});

it.each([
  ["Maya Torres", "Asking Maya Torres to be patient"],
  ["Maya, Ben", "Asking participants to be patient"],
  ["Unknown caller", "Asking other side to be patient"],
])("asks %s for patience", async (displayName, text) => {
  await show({ displayName });
  expect(view().waitIndicatorText).toBe(text);
  act(() => quickRepliesActions.setViewOnCallScreen("wait", false));
  expect(view()).toMatchObject({ waitIndicatorEnabled: false, waitFirstMessage: "", waitLoopMessages: [] });
});

it("takes notices away when their time is up, all of them counted anew from the latest change", async () => {
  await show();
  const notices = () => view().footerAccessories.map(({ id }) => id);
  act(() => showLanguageChangeRevertPrompt("a", { id: "en-US", name: "English (US)" }));
  await wait(25_000);
  act(() => showDetectedLanguagePrompt("a", { id: "es-US", name: "Spanish (US)" }));
  await wait(29_000);
  expect(notices()).toEqual(["language-change-prompt"]);
  await wait(1_000);
  expect(notices()).toEqual(["language-change-revert"]);
  await wait(30_000);
  expect(notices()).toEqual([]);
});

it("leaves out the captions of the wrong language once the right one is taken", async () => {
  vi.spyOn(MavuRtc, "changeLanguage").mockResolvedValue();
  await show({}, { speech_to_text: "en-US" });
  act(() => {
    showDetectedLanguagePrompt("a", { id: "es-US", name: "Spanish (US)" });
    callActions.addMessage("a", {
      kind: MessageKind.Segment,
      segmentId: "1",
      text: "Oh la",
      sender: "+12125550123",
      createdAt: 1,
      isFinal: true,
      trackId: "",
      uncertainSince: active()?.uncertainCaptionsSince,
    });
  });
  await act(async () => view().onFooterAccessoryPress({ action: "language-change-apply" }));
  expect(view().messages.size).toBe(1);
  expect(view().messages.at(0)?.text).toBe("Language changed to Spanish (US)");
  expect(view().footerAccessories[0]?.text).toBe("Switch back to English");
});
