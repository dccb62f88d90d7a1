import { expect, it, vi } from "vitest";
import {
  errorToString,
  openSupportConversation,
  openSupportHome,
  openSupportNewMessage,
  openSupportStartConversation,
  openWebView,
} from "./external-links";

const navigate = vi.hoisted(() => vi.fn());
vi.mock("expo-router", () => ({ router: { navigate } }));

it.each([
  [() => openWebView("https://mavu.example"), "/webview", { url: "https://mavu.example", title: "" }],
  [openSupportHome, "/support", undefined],
  [() => openSupportNewMessage(""), "/support", { mode: "new" }],
  [() => openSupportNewMessage("Help"), "/support", { mode: "new", text: "Help" }],
  [() => openSupportStartConversation(""), "/support", { mode: "startConversation", text: "" }],
  [() => openSupportConversation("7"), "/support", { mode: "conversation", id: "7" }],
])("opens the right page with %s", (open, pathname, params) => {
  open();
  expect(navigate).toHaveBeenLastCalledWith({ pathname, params });
});

it.each([
  [new Error("Offline"), "Offline"],
  [new Error(""), "Something went wrong."],
  ["Refused", "Refused"],
  ["", "Something went wrong."],
  [null, "Something went wrong."],
  [7, "Something went wrong."],
])("turns %o into a text", (error, text) => {
  expect(errorToString(error)).toBe(text);
});

it("may fall back to nothing", () => expect(errorToString(null, "")).toBe(""));
