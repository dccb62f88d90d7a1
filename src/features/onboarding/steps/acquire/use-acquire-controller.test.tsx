// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import type { AnalyticsClient } from "#/src/analytics/client";
import { AnalyticsProvider } from "#/src/analytics/provider";
import { getUserQueryKey } from "#/src/api/options";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { useAcquireController } from "./use-acquire-controller";

const { send } = vi.hoisted(() => ({ send: vi.fn() }));
vi.mock("../../machine/flow", () => ({
  useController: () => ({
    send,
    snapshot: () => ({ context: { accountType: "myself", communicationPreference: "typing" } }),
  }),
}));

const NUMBER = "+12125550199";
const NO_NUMBER = { id: "u", quendo_number: "" };
const ERROR = { type: "RESULT.error" };
const COMPLETE = { type: "ACQUIRE.complete", assignedNumber: NUMBER };

const later = <Value,>(ms: number, value: Value): Promise<Value> =>
  new Promise((resolve) => setTimeout(resolve, ms, value));

beforeEach(() => {
  vi.useFakeTimers();
  send.mockClear();
});
afterEach(() => vi.useRealTimers());

function openScreen(answers: TestAnswers = {}) {
  const track = vi.fn<(event: string) => Promise<void>>(async () => {});
  const backend = createTestBackend({
    "GET /users/me": NO_NUMBER,
    "PATCH /settings": {},
    "POST /numbers/acquire": { quendo_number: NUMBER },
    ...answers,
  });
  // The frame of the registration has read the record before.
  backend.queryClient.setQueryData(getUserQueryKey({ client: backend.client }), NO_NUMBER);
  const open = () =>
    renderHook(useAcquireController, {
      wrapper: ({ children }) => (
        <AnalyticsProvider client={{ track } as unknown as AnalyticsClient}>
          <backend.wrapper>{children}</backend.wrapper>
        </AnalyticsProvider>
      ),
    });
  const pass = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
  return {
    ...open(),
    reopen: open,
    pass,
    lines: backend.lines,
    events: () => track.mock.calls.map(([event]) => event),
  };
}

it("saves the answers, claims a number and tells of it once the scene has ended", async () => {
  const { pass, lines, events } = openScreen();
  await pass(7900);
  expect(lines()).toEqual(["GET /users/me", "PATCH /settings", "POST /numbers/acquire", "GET /users/me"]);
  expect(events()).toEqual([]);
  expect(send).not.toHaveBeenCalled();
  await pass(200);
  expect(events()).toEqual(["user_registration_completed", "relay_user_signup_completed"]);
  await pass(60_000);
  expect(send.mock.calls).toEqual([[COMPLETE]]);
});

it("keeps a number that the user has, and replaces one that was taken back", async () => {
  const owner = openScreen({ "GET /users/me": { ...NO_NUMBER, quendo_number: NUMBER } });
  await owner.pass(8100);
  expect(send.mock.calls).toEqual([[COMPLETE]]);
  expect(owner.lines()).not.toContain("POST /numbers/acquire");
  expect(owner.events()).toEqual([]);

  const former = openScreen({ "GET /users/me": { ...NO_NUMBER, quendo_number: "revoked-number" } });
  await former.pass(8100);
  expect(former.events()).toContain("user_re_enrollment_completed");
  expect(send.mock.calls).toEqual([[COMPLETE], [COMPLETE]]);
});

const claim = "POST /numbers/acquire";
it.each<[string, string, () => unknown]>([
  ["RESULT.vpn", claim, () => refusal(403, "acquire_number_proxy_used_error")],
  ["RESULT.vpn", claim, () => refusal(403, "proxy_usage_not_allowed_error")],
  ["RESULT.waitlistEligible", claim, () => refusal(403, "acquire_number_not_allowed_country_error")],
  ["RESULT.waitlistEligible", claim, () => refusal(403, "not_allowed_country_error")],
  ["RESULT.voip", claim, () => refusal(400, "acquire_number_invalid_phone_error")],
  ["RESULT.voip", claim, () => refusal(400, "acquire_number_voip_phone_error")],
  ["RESULT.voip", claim, () => refusal(400, "voip_phone_error")],
  ["RESULT.voip", claim, () => refusal(400, "invalid_regular_phone_error")],
  ["RESULT.error", claim, () => refusal(500, "generic_error")],
  ["RESULT.error", claim, () => Promise.reject(new TypeError("offline"))],
  ["RESULT.error", "PATCH /settings", () => refusal(422)],
  ["RESULT.error", "GET /users/me", () => refusal(403)],
])("tells %s when %s fails", async (type, request, answer) => {
  const { pass, lines } = openScreen({ [request]: answer });
  await pass(7900);
  expect(send).not.toHaveBeenCalled();
  await pass(200);
  expect(send.mock.calls).toEqual([[{ type }]]);
  expect(lines().filter((line) => line === claim).length).toBeLessThanOrEqual(1);
});

it.each(["GET /users/me", "PATCH /settings", claim])(
  "gives up after a minute when %s hangs",
  async (request) => {
    const { pass } = openScreen({ [request]: () => later(61_000, { quendo_number: NUMBER }) });
    await pass(59_900);
    expect(send).not.toHaveBeenCalled();
    await pass(20_000);
    expect(send.mock.calls).toEqual([[ERROR]]);
  },
);

it("succeeds at the second try when the record failed to load at the first", async () => {
  const answers = [refusal(403), NO_NUMBER, NO_NUMBER];
  const { pass, unmount, reopen } = openScreen({ "GET /users/me": () => answers.shift() });
  await pass(8100);
  unmount();
  reopen();
  await pass(8100);
  expect(send.mock.calls).toEqual([[ERROR], [COMPLETE]]);
});

it("tells nothing once the screen has closed", async () => {
  const { pass, unmount, events } = openScreen({
    [claim]: () => later(2000, { quendo_number: NUMBER }),
  });
  await pass(1000);
  unmount();
  await pass(70_000);
  expect(send).not.toHaveBeenCalled();
  expect(events()).toEqual([]);
});
