// @vitest-environment jsdom
import { screen, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { refusal } from "#/src/api/testing";
import { openStep } from "../testing";
import { SsnScreen } from "./ssn-screen";

const FIELD = "onboarding.ssn.input";
const CONTINUE = "onboarding.ssn.continue";
const LEVELS = ["debug", "info", "log", "warn", "error"] as const;

let logged: unknown[];
beforeEach(() => {
  logged = [];
  for (const level of LEVELS) {
    vi.spyOn(console, level).mockImplementation((...parts) => void logged.push(...parts));
  }
});
afterEach(() => vi.restoreAllMocks());

/** With the message and stack of errors, which JSON leaves out: they could hold the digits. */
const textOf = (value: unknown): string =>
  JSON.stringify(value, (_key, part) =>
    part instanceof Error ? { ...part, message: part.message, stack: part.stack } : part,
  );

const USER = { id: "u", ssn: "", required_consents: ["IP CTS"] };

function open(saves: unknown[], answers = {}) {
  const step = openStep("ssn", <SsnScreen />, {
    context: { accountType: "myself", communicationPreference: "speaking" },
    answers: {
      "GET /users/me": () => ({ ...USER, ssn: saves.length ? "" : "6789" }),
      "PATCH /users/me": () => saves.shift(),
      "PATCH /settings": {},
      "GET /compliance/forms": { forms: [{ id: "f1", name: "IP CTS" }] },
      "GET /compliance/consents": { consents: [] },
      ...answers,
    },
  });
  const traces = () => {
    const { queryClient, storage, stored } = step;
    return textOf([
      queryClient
        .getQueryCache()
        .getAll()
        .map(({ queryKey, state }) => [queryKey, state]),
      queryClient
        .getMutationCache()
        .getAll()
        .map(({ state }) => state),
      storage.entries(),
      [...stored],
      Object.entries(localStorage),
      step.context(),
      logged,
    ]);
  };
  return { ...step, traces };
}

it("keeps the digits nowhere, whether or not they were saved", async () => {
  const step = open([refusal(422, "ssn_invalid"), { ...USER, ssn: "6789" }]);
  step.type(FIELD, " 6-7a89 1");
  await step.enter(FIELD);
  await screen.findByText("Enter a valid SSN.");
  expect(step.sent).toContainEqual({ line: "PATCH /users/me", body: { ssn: "6789" } });
  await waitFor(() => expect(step.traces()).not.toContain("6789"));
  expect(step.traces()).toContain("[onboarding] ssn submit failed");

  await step.press(CONTINUE);
  await waitFor(() => expect(step.step()).toBe("ip-cts-consent"));
  await waitFor(() => expect(step.traces()).not.toContain("6789"));
  expect(step.context()).toMatchObject({ ssnSubmitted: true });
});

it("leaves out a consent that is signed already", async () => {
  const consents = { consents: [{ form_id: "f1", withdrew: false, created_at: "2026-01-02T03:04:05Z" }] };
  const signed = open([{}], { "GET /compliance/consents": consents });
  signed.type(FIELD, "6789");
  await signed.enter(FIELD);
  await waitFor(() => expect(signed.step()).toEqual({ "acquire-number": "pending" }));
});

it("goes on only when all is saved and the missing consent is known", async () => {
  const settings = [refusal(422), {}, {}];
  const consents = [refusal(404), { consents: [] }];
  const step = open([{}, {}], {
    "PATCH /settings": () => settings.shift(),
    "GET /compliance/consents": () => consents.shift(),
  });
  const saves = () => step.lines().filter((line) => line === "PATCH /users/me").length;

  step.type(FIELD, "0000");
  await step.enter(FIELD);
  expect(screen.getByRole("alert").textContent).toContain("Enter a valid SSN.");
  expect(step.lines()).not.toContain("PATCH /settings");

  step.type(FIELD, "6789");
  await step.enter(FIELD, 2);
  await screen.findByText("We couldn't save your choice. Please try again.");
  expect(settings).toHaveLength(2);
  expect(saves()).toBe(0);

  await step.enter(FIELD);
  await screen.findByText("We couldn't verify your consent requirements. Please try again.");
  expect(step.step()).toBe("ssn");

  await step.enter(FIELD);
  await waitFor(() => expect(step.step()).toBe("ip-cts-consent"));
  expect(saves()).toBe(2);
});
