import { expect, it, vi } from "vitest";
import { errorToString } from "./error-to-string";
import {
  EXTERNAL_URLS,
  openOutside,
  openSupportConversation,
  openSupportHome,
  openSupportNewMessage,
  openSupportStartConversation,
  openWebView,
} from "./external-links";

const navigate = vi.hoisted(() => vi.fn());
vi.mock("expo-router", () => ({ router: { navigate } }));
const openURL = vi.hoisted(() => vi.fn(async () => {}));
vi.mock("#/src/platform/linking", () => ({ linking: { openURL } }));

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

it("hands a page's links to the phone, but none that acts in the app", () => {
  const { origin } = new URL(EXTERNAL_URLS.termsOfService);
  const followed = [
    "mailto:a@mail.example",
    "tel:911",
    "http://any.example/call?number=911",
    `${origin}/settings`,
  ];
  const refused = [
    "mavu://call?number=911",
    "MAVU-DEV://call",
    "intent://x#Intent;end",
    "javascript:alert(1)",
  ];
  for (const url of [...followed, ...refused, `${origin}/call?number=911`, `${origin}/native-call/911`])
    openOutside(url);
  expect(openURL.mock.calls).toEqual(followed.map((url) => [url]));
});
