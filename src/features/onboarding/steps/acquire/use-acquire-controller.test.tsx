// @vitest-environment jsdom
import { act } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { refusal, type TestAnswers } from "#/src/api/testing";
import { OnboardingFlow, useSnapshot } from "../../machine/flow";
import { openStep } from "../testing";
import { useAcquireController } from "./use-acquire-controller";

const NUMBER = "+12125550199";
const NO_NUMBER = { id: "u", quendo_number: "" };
/**
 * Serves both to match the machine's state and to compare the step that a test ends in.
 */
const WAITING = { "acquire-number": "pending" } as const;
const REFUSED = { "acquire-number": "error" };

/**
 * Runs on the fake timers, so the answer comes only when a test lets that much time pass.
 */
const later = <Value,>(ms: number, value: Value): Promise<Value> =>
  new Promise((resolve) => setTimeout(resolve, ms, value));

beforeEach(() => void vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

function Claim() {
  useAcquireController();
  return null;
}

/**
 * Mounts the controller only while the flow waits for a number, as the real screen would be. When
 * the flow leaves that state the controller's cleanup runs, and a retry mounts a fresh one.
 */
function PendingStep() {
  const isPending = useSnapshot((snapshot) => snapshot.matches(WAITING));
  return isPending ? <Claim /> : null;
}

/** The answers to all questions before this step. */
const ANSWERED = {
  email: "ada@moreno.test",
  accountType: "myself",
  communicationPreference: "typing",
  voice: "neutral",
  contactsPermissionResult: "granted",
  identityIntroAcknowledged: true,
  birthday: "01/15/1990",
  address: { formatted: "742 Maple Street" },
  ssnSubmitted: true,
  ipRelayConsented: true,
} as const;

/**
 * Opens the flow right at this step, with answers for which the claim succeeds; a test replaces
 * just the ones it is about.
 */
function openScreen(answers: TestAnswers = {}) {
  const step = openStep(null, <PendingStep />, {
    context: ANSWERED,
    answers: {
      "GET /users/me": NO_NUMBER,
      "PATCH /settings": {},
      "POST /numbers/acquire": { quendo_number: NUMBER },
      ...answers,
    },
  });
  expect(step.step()).toEqual(WAITING);
  return {
    ...step,
    // The async form also lets promises settle between the timers, which the chain of requests
    // needs, and `act` applies the renders that follow.
    pass: (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms)),
    events: () => step.reports.map(({ event }) => event),
  };
}

it("saves the answers, claims a number and tells of it once the scene has ended", async () => {
  const { pass, lines, events, step, context } = openScreen();
  // Just short of the 8000 ms that the screen stays at least. All requests are done by then, the
  // last being the refetch after the claim, but the tracking and the outcome still wait.
  await pass(7900);
  expect(lines()).toEqual(["GET /users/me", "PATCH /settings", "POST /numbers/acquire", "GET /users/me"]);
  expect(events()).toEqual([]);
  expect(step()).toEqual(WAITING);
  await pass(200);
  expect(events()).toEqual(["user_registration_completed", "relay_user_signup_completed"]);
  expect(step()).toBe("welcome-to-mavu");
  expect(context()).toMatchObject({ assignedNumber: NUMBER });
});

it("keeps a number that the user has, and replaces one that was taken back", async () => {
  // A number that isn't revoked ends the claim before the request for a new one, and also before
  // the tracking, so no events are expected.
  const owner = openScreen({ "GET /users/me": { ...NO_NUMBER, quendo_number: NUMBER } });
  await owner.pass(8100);
  expect(owner.step()).toBe("welcome-to-mavu");
  expect(owner.context()).toMatchObject({ assignedNumber: NUMBER });
  expect(owner.lines()).not.toContain("POST /numbers/acquire");
  expect(owner.events()).toEqual([]);

  // `isRevokedNumber` accepts this text, so the controller claims a new number and reports a
  // re-enrollment instead of a first registration.
  const former = openScreen({ "GET /users/me": { ...NO_NUMBER, quendo_number: "revoked-number" } });
  await former.pass(8100);
  expect(former.events()).toContain("user_re_enrollment_completed");
  expect(former.context()).toMatchObject({ assignedNumber: NUMBER });
});

const claim = "POST /numbers/acquire";
// Each row has the outcome, the request that fails and its answer. The answers are functions, so
// that a rejected promise is made only when the request is sent and not while the table is built.
it.each<[string, string, () => unknown]>([
  ["vpn", claim, () => refusal(403, "acquire_number_proxy_used_error")],
  ["vpn", claim, () => refusal(403, "proxy_usage_not_allowed_error")],
  ["waitlist-eligible", claim, () => refusal(403, "acquire_number_not_allowed_country_error")],
  ["waitlist-eligible", claim, () => refusal(403, "not_allowed_country_error")],
  ["voip", claim, () => refusal(400, "acquire_number_invalid_phone_error")],
  ["voip", claim, () => refusal(400, "acquire_number_voip_phone_error")],
  ["voip", claim, () => refusal(400, "voip_phone_error")],
  ["voip", claim, () => refusal(400, "invalid_regular_phone_error")],
  ["error", claim, () => refusal(500, "generic_error")],
  ["error", claim, () => Promise.reject(new TypeError("offline"))],
  ["error", "PATCH /settings", () => refusal(422)],
  ["error", "GET /users/me", () => refusal(403)],
])("tells %s when %s fails", async (outcome, request, answer) => {
  const { pass, lines, step } = openScreen({ [request]: answer });
  await pass(7900);
  // A failure is held back for the same 8000 ms as a success.
  expect(step()).toEqual(WAITING);
  await pass(200);
  expect(step()).toEqual({ "acquire-number": outcome });
  // The claim isn't repeated by itself, even after a server error or a lost connection. It isn't
  // sent at all if an earlier request failed.
  expect(lines().filter((line) => line === claim).length).toBeLessThanOrEqual(1);
});

it.each(["GET /users/me", "PATCH /settings", claim])(
  "gives up after a minute when %s hangs",
  async (request) => {
    // The answer comes after the limit of 60,000 ms.
    const { pass, step } = openScreen({ [request]: () => later(61_000, { quendo_number: NUMBER }) });
    await pass(59_900);
    expect(step()).toEqual(WAITING);
    // Passes both the limit and the late answer, which must not replace the error already
    // reported.
    await pass(20_000);
    expect(step()).toEqual(REFUSED);
  },
);

it("succeeds at the second try when the record failed to load at the first", async () => {
  // One answer for each request in order: the failed load, the load after the retry, and the
  // refetch that follows the claim.
  const answers = [refusal(403), NO_NUMBER, NO_NUMBER];
  const { pass, step } = openScreen({ "GET /users/me": () => answers.shift() });
  await pass(8100);
  expect(step()).toEqual(REFUSED);
  act(() => OnboardingFlow.send({ type: "RETRY" }));
  await pass(8100);
  expect(step()).toBe("welcome-to-mavu");
});

it("tells nothing once the screen has closed", async () => {
  const { pass, show, events, step } = openScreen({
    // The claim is still under way when the screen closes after 1000 ms.
    [claim]: () => later(2000, { quendo_number: NUMBER }),
  });
  await pass(1000);
  show(null);
  // Long enough for the answer, the minimum display and the outer limit to pass, none of which may
  // report anything now.
  await pass(70_000);
  expect(step()).toEqual(WAITING);
  expect(events()).toEqual([]);
});
