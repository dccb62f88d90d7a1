// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { beforeEach, describe, expect, it, vi } from "vitest";
import type { RecentCall, RecentCallGroup, ServiceProvider } from "#/src/api/types";
import { formatCallHistoryDateLabel, formatPreferredTime } from "#/src/foundation/times/time-labels";
import { MavuContactsModule } from "#/src/platform/contacts";
import { MavuDeviceInfo } from "#/src/platform/device-info";
import { buildContactCallHistoryCalls } from "./call-history/calls";
import { formatCallHistoryDuration, formatCallHistoryTitle } from "./call-history/texts";
import {
  findRecentCallByPhoneNumber,
  formatContactPhoneNumber,
  getContactSubtitle,
  getFirstRouteParamValue,
  getRecentCallsForPhoneNumbers,
} from "./contact-details-utils";
import { getServiceProviderCallHistoryPhoneNumbers, normalizeUrl } from "./service-provider-directory";
import { useDetailsNavigator } from "./use-details-navigator";

const navigation = vi.hoisted(() => ({
  router: { navigate: vi.fn() },
  segments: [] as string[],
  providers: undefined as unknown,
}));
vi.mock("expo-router", () => ({
  useRouter: () => navigation.router,
  useSegments: () => navigation.segments,
}));
vi.mock("expo-image", () => ({ Image: { prefetch: vi.fn(async () => true) } }));
vi.mock("#/src/api/queries/service-providers", () => ({
  useServiceProviders: () => ({ data: navigation.providers }),
}));

const group = (phone_number: string, calls: Partial<RecentCall>[], phone_tag?: string) =>
  ({ phone_number, phone_tag, calls }) as RecentCallGroup;

describe("recent calls with a number", () => {
  const groups = [
    group("(212) 555-0101", [
      { call_sid: "b", start_time: "2026-02-02T10:00:00Z" },
      { call_sid: "?", start_time: "" },
    ]),
    group("+13125550107", [{ call_sid: "c", start_time: "2026-03-03T10:00:00Z", spam: true }]),
    group("+12125550101", [{ call_sid: "a", start_time: "2026-01-01T10:00:00Z", spam: true }]),
    group("911", [{ call_sid: "e", start_time: "", spam: true }], "EMERGENCY"),
  ];

  it("are found however the number is written", () => {
    const sids = (...numbers: string[]) =>
      getRecentCallsForPhoneNumbers(groups, numbers)
        .map(({ call_sid }) => call_sid)
        .join("");
    expect(sids("212.555.0101", "+1 (212) 555-0101")).toBe("ba?");
    expect(sids("2125550101", "3125550107")).toBe("cba?");
    expect(sids("", "nobody")).toBe("");
    expect(findRecentCallByPhoneNumber(groups, "12125550101")).toBe(groups[0]);
    expect(findRecentCallByPhoneNumber(groups)).toBeUndefined();
  });

  it("warn of spam and mark emergency numbers", () => {
    const subtitle = (phoneNumber: string) => getContactSubtitle({ phoneNumber, recentCalls: groups })?.text;
    expect(["3125550107", "911", "2125550101", ""].map(subtitle)).toEqual([
      "Spam likely",
      "Emergency number",
      undefined,
      undefined,
    ]);
  });

  it("still compare while the phone can't format", () => {
    const failing = vi.spyOn(MavuContactsModule, "formatE164").mockImplementation(() => {
      throw new Error("No rules");
    });
    expect(findRecentCallByPhoneNumber(groups, "+1 212-555-0101")).toBe(groups[0]);
    failing.mockRestore();
  });
});

it.each([
  [["a", "b"], "a"],
  [["", "b"], undefined],
  [[], undefined],
  ["", undefined],
  ["a", "a"],
])("of the route parameter %j reads %j", (value, first) => {
  expect(getFirstRouteParamValue(value)).toBe(first);
});

it("writes a number as its reader does, or as it came", () => {
  expect(["+12125550101", "anonymous", undefined].map(formatContactPhoneNumber)).toEqual([
    "(212) 555-0101",
    "anonymous",
    "",
  ]);
});

it.each<[string, Partial<RecentCall>, string, number | undefined]>([
  ["answered", { direction: "inbound", accepted_duration: 0, duration: 125 }, "Incoming call", 125],
  ["missed", { direction: "inbound", missed_call: true, duration: 20 }, "Incoming call", undefined],
  ["placed", { direction: "outbound-api", accepted_duration: 30, duration: 40 }, "Outgoing call", 30],
  ["given up", { direction: "outbound-dial", accepted_duration: 0, duration: 0 }, "Canceled call", undefined],
])("a call that was %s reads so", (_what, call, title, durationSeconds) => {
  const record = { call_sid: "x", start_time: "then", ...call } as RecentCall;
  const [row] = buildContactCallHistoryCalls([record], new Map([["x", "transcript"]]));
  expect(row).toMatchObject({
    id: "x",
    durationSeconds,
    missed: Boolean(call.missed_call),
    hasTranscript: true,
  });
  expect(row && formatCallHistoryTitle(row.direction)).toBe(title);
});

it.each([
  [undefined, undefined],
  [Number.NaN, undefined],
  [0.4, undefined],
  [1.9, "1 second"],
  [59.9, "59 seconds"],
  [60, "1 minute"],
  [3600, "60 minutes"],
])("%s seconds read %j", (seconds, text) => {
  expect(formatCallHistoryDuration(seconds)).toBe(text);
});

it.each([
  ["2026-06-17T00:05", "Today"],
  ["2026-06-16T23:59", "Yesterday"],
  ["2026-06-11T00:00", "Thursday"],
  ["2026-06-10T23:59", "06/10/2026"],
  ["2026-06-18T00:00", "Thursday"],
  ["some day", ""],
])("on a Wednesday, %s is %j", (startedAt, label) => {
  expect(formatCallHistoryDateLabel(startedAt, new Date("2026-06-17T12:00"))).toBe(label);
});

it("tells the time by the phone's clock, unless a locale or a choice is given", () => {
  const clock = vi.spyOn(MavuDeviceInfo, "uses24HourClock").mockReturnValue(true);
  const evening = new Date("2026-06-17T19:05");
  const plain = (text: string) => text.replace(/\s/g, " ");
  // How an hour is written without a locale is up to the shell's language.
  expect(formatPreferredTime(evening)).toMatch(/19.05/);
  expect(plain(formatPreferredTime(evening, "en-US"))).toBe("7:05 PM");
  expect(formatPreferredTime(evening, undefined, false)).toMatch(/7.05/);
  expect(formatPreferredTime("never")).toBe("");
  clock.mockImplementation(() => {
    throw new Error("No setting");
  });
  expect(formatPreferredTime(evening)).toMatch(/05/);
});

it.each([
  [" ", undefined],
  ["//logos.example/a", "https://logos.example/a"],
  ["HTTP://logos.example", "HTTP://logos.example"],
  ["logos.example ", "https://logos.example"],
])("reads the address %j as %j", (url, address) => {
  expect(normalizeUrl(url)).toBe(address);
});

it("shows a company's calls over all of its numbers", () => {
  const serviceProvider = {
    phone_numbers: [{ number: "1" }, { number: "" }, { number: "2" }],
  } as ServiceProvider;
  const numbers = (provider?: ServiceProvider, fallbackPhoneNumber?: string) =>
    getServiceProviderCallHistoryPhoneNumbers({ serviceProvider: provider, fallbackPhoneNumber });
  expect(numbers(serviceProvider, "9")).toEqual(["1", "2"]);
  expect(numbers({ phone_numbers: [] as object[] } as ServiceProvider, "9")).toEqual(["9"]);
  expect(numbers()).toEqual([]);
});

describe("the details navigator", () => {
  const BANK = { id: "bank", phone_numbers: [{ number: "+12125550101" }] };
  beforeEach(() => {
    navigation.router.navigate.mockClear();
    Object.assign(navigation, { segments: ["(app)", "(tabs)", "voicemail", "[id]"], providers: [BANK] });
  });
  const navigator = () => renderHook(useDetailsNavigator).result.current;
  const opened = () => {
    const [href] = navigation.router.navigate.mock.lastCall ?? [];
    return [href.pathname.replace("/(app)/(tabs)/", ""), href.params];
  };

  it("stays in the user's tab, and goes to recents from one without details", () => {
    navigator().goToCallHistory({ phoneNumber: "1", title: "Ann" });
    expect(opened()).toEqual([
      "voicemail/(details)/call-history/[phoneNumber]",
      { phoneNumber: "1", title: "Ann" },
    ]);
    navigation.segments = ["(app)", "(tabs)", "dialer"];
    navigator().goToCallHistory("1", "");
    expect(opened()).toEqual(["recents/(details)/call-history/[phoneNumber]", { phoneNumber: "1" }]);
  });

  it("opens a company for its number, and a contact where one is asked for or the directory isn't there", () => {
    const phoneNumber = "(212) 555-0101";
    navigator().pushToDetail({ phoneNumber });
    expect(opened()).toEqual([
      "voicemail/(details)/service-provider/[serviceProviderId]",
      { serviceProviderId: "bank", phoneNumber },
    ]);
    navigator().pushToDetail({ phoneNumber, contactId: "7" });
    expect(opened()).toEqual(["voicemail/(details)/contact/[phoneNumber]", { phoneNumber, contactId: "7" }]);
    navigation.providers = undefined;
    navigator().pushToDetail({ phoneNumber });
    expect(opened()).toEqual(["voicemail/(details)/contact/[phoneNumber]", { phoneNumber }]);
    navigator().pushToServiceProvider({ serviceProviderId: "unknown" });
    expect(opened()[1]).toEqual({ serviceProviderId: "unknown" });
  });
});
