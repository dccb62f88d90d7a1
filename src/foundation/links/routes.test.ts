import { describe, expect, it } from "vitest";
import { describeLink, parseDeepLink, resolveRoute } from "./routes";

describe("parsing a link", () => {
  it.each([
    ["mavu://voicemail/42?x=1", "/voicemail/42", { x: "1" }],
    ["mavu://recents", "/recents", {}],
    ["  /recents?a=1&a=2  ", "/recents", { a: "2" }],
    ["https://any.example/recents/7?tab=all", "/recents/7", { tab: "all" }],
    ["https://any.example", "/", {}],
    ["mavu://call?number=%2B12125550100", "/call", { number: "+12125550100" }],
    ["mavu://call?number=+12125550100", "/call", { number: " 12125550100" }],
    ["/(app)/(tabs)/recents", "/recents", {}],
    ["/(app)", "/", {}],
    ["/screen/call-connecting-rtc/+12125550100", "/native-call/+12125550100", {}],
    ["/screen/settings/number/linking", "/call-forwarding", {}],
    ["/screen/settings/number", "/settings/phone-number", {}],
    ["/screen/settings/foo", "/settings/foo", {}],
    ["/screen/settingsx", "/screen/settingsx", {}],
    ["/screen/phonebook/x", "/contacts/x", {}],
  ])("%s", (url, path, query) => {
    expect(parseDeepLink(url)).toEqual({ path, query, raw: url });
  });

  it.each([
    "",
    null,
    "TEL:+12125550100",
    "mailto:ann@mail.example",
    "sms:611",
    "dialer",
    "mavu://expo-development-client/?url=http%3A%2F%2Flocalhost",
    "com.googleusercontent.apps.1:/oauth",
  ])("ignores %j", (url) => expect(parseDeepLink(url)).toBeNull());
});

describe("finding its route", () => {
  const resolve = (path: string) => resolveRoute({ path, query: { id: "9" }, raw: path });

  it("decodes the parameters of the path and leaves the query alone", () => {
    expect(resolve("/recents/abc%20d+f/")).toMatchObject({
      route: { pattern: "/recents/:id" },
      pathParams: { id: "abc d+f" },
      queryParams: { id: "9" },
      routerPath: "/(app)/(tabs)/recents/[id]",
    });
    expect(resolve("/call")?.route.action).toBe("call");
  });

  it.each(["/recents/%E0%A4%A", "/Dialer", "/contacts/x", "/signin", "/"])("knows no %s", (path) =>
    expect(resolve(path)).toBeNull(),
  );
});

it("describes a link without what it holds", () => {
  expect(describeLink("mavu://voicemail/42?x=1")).toBe("/voicemail/:id");
  expect(describeLink("mavu://elsewhere/+12125550100")).toBe("unknown");
  expect(describeLink(undefined)).toBeUndefined();
});
