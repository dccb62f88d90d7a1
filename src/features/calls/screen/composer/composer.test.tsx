// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { type ComponentProps, createRef, useState } from "react";
import { afterEach, beforeEach, expect, it } from "vitest";
import { getRelayCallStrings } from "../controller/relay-call-strings";
import { Composer, type ComposerHandle } from "./composer";

let reported: [string, string | undefined][];

type Props = Partial<ComponentProps<typeof Composer>>;

/** Each call keeps its own draft. */
function Drafts({ callName = "Ann", ...changes }: Props) {
  const [drafts, setDrafts] = useState<Partial<Record<string, string>>>({});
  return (
    <Composer
      callName={callName}
      draft={drafts[callName] ?? ""}
      introPromptVisible={false}
      keepsTyping
      introMessage="Hi, I use text."
      repeatEnabled
      repeatMessage="Can you repeat?"
      sendActionsEnabled
      sendMessageOnReturn={false}
      strings={getRelayCallStrings()}
      onFocus={() => {}}
      onComposerTextChange={({ text }) => {
        reported.push(["typed", text]);
        setDrafts({ ...drafts, [callName]: text });
      }}
      onSendChatMessage={({ text }) => reported.push(["sent", text])}
      onUseIntroMessage={() => reported.push(["intro", undefined])}
      {...changes}
    />
  );
}

const composer = (changes: Props = {}) => <Drafts {...changes} />;

const field = () => screen.getByLabelText<HTMLTextAreaElement>("Message input");
const type = (value: string) => fireEvent.change(field(), { target: { value } });

beforeEach(() => {
  reported = [];
});
afterEach(cleanup);

it("sends what was typed as it stands, then starts from nothing", () => {
  render(composer());
  type("Hello ");
  fireEvent.click(screen.getByLabelText("Send message"));
  expect(reported).toEqual([
    ["typed", "Hello "],
    ["sent", "Hello "],
    ["typed", ""],
  ]);
  expect(field().value).toBe("");
});

it.each([
  ["Return where it sends", { sendMessageOnReturn: true }, {}, "Hello", true],
  ["Return where it begins a new line", {}, {}, "Hello", false],
  ["Shift and Return", { sendMessageOnReturn: true }, { shiftKey: true }, "Hello", false],
  ["Return that picks a word", { sendMessageOnReturn: true }, { isComposing: true }, "Hello", false],
  ["Return after blanks", { sendMessageOnReturn: true }, {}, "  ", false],
  [
    "Return before the call connects",
    { sendMessageOnReturn: true, sendActionsEnabled: false },
    {},
    "Hello",
    false,
  ],
])("on %s", (_, props, keys, text, sends) => {
  render(composer(props));
  type(text);
  fireEvent.keyDown(field(), { key: "Enter", ...keys });
  expect(reported.some(([name]) => name === "sent")).toBe(sends);
  expect(field().value).toBe(sends ? "" : text);
});

it("puts the intro into the field, to be read before it is sent", () => {
  render(composer({ introPromptVisible: true }));
  fireEvent.click(screen.getByText("Use Intro"));
  expect(reported).toEqual([
    ["intro", undefined],
    ["typed", "Hi, I use text."],
  ]);
  expect(document.activeElement).toBe(field());
});

it("asks to repeat with one press, while nothing is typed", () => {
  render(composer());
  fireEvent.click(screen.getByText("Ask to repeat"));
  expect(reported).toEqual([["sent", "Can you repeat?"]]);
  type("Hello");
  expect(screen.queryByText("Ask to repeat")).toBeNull();
});

it("goes on with another call's text in a field of its own, the keyboard still open", () => {
  const { rerender } = render(composer());
  const annsField = field();
  annsField.focus();
  type("My card number is 4111");
  rerender(composer({ callName: "Ben" }));
  expect(field()).not.toBe(annsField);
  expect(field().value).toBe("");
  expect(document.activeElement).toBe(field());
  rerender(composer());
  expect(field().value).toBe("My card number is 4111");
});

it("lets go of the keyboard when whom the user was typing to has gone", () => {
  const { rerender } = render(composer());
  field().focus();
  rerender(composer({ callName: "Ben", keepsTyping: false }));
  expect(document.activeElement).toBe(document.body);
  rerender(composer());
  expect(document.activeElement).toBe(document.body);
});

it("keeps its text while everything around it changes", () => {
  const ref = createRef<ComposerHandle>();
  const { rerender } = render(composer({ ref }));
  ref.current?.focus();
  type("Half a sen");
  rerender(composer({ ref, sendActionsEnabled: false, introPromptVisible: true, repeatEnabled: false }));
  expect(field().value).toBe("Half a sen");
  expect(document.activeElement).toBe(field());
});
