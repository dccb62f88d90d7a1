// @vitest-environment jsdom
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { validateFullName } from "./full-name";
import { useEmailChangeController } from "./use-email-change-controller";
import { useNameChangeController } from "./use-name-change-controller";

const router = vi.hoisted(() => ({ canGoBack: () => true, back: vi.fn(), navigate: vi.fn() }));
vi.mock("expo-router", () => ({ router, useRouter: () => router }));

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

const FULL_NAME = "Enter your full legal name as it appears on your ID.";

it.each([
  ["  ann   MARIE  o'neil ", "ann MARIE o'neil"],
  ["Ann\tLee Brown", "AnnLee Brown"],
  ["J4ne D(o)e!", "Jne Doe"],
  ["Ann - ‘Lee’", "Ann Lee"],
  ["José G. Nun\u0303ez-Cruz", "José G Nun\u0303ez-Cruz"],
  [`Ann ${"b".repeat(45)}`, `Ann ${"b".repeat(45)}`],
])("takes %j for a full name", (text, name) => expect(validateFullName(text)).toEqual({ name }));

it.each([
  ["Ann\tLee", FULL_NAME],
  ["J. Doe", FULL_NAME],
  ["Ann B", FULL_NAME],
  ["n\u0303 Lee", FULL_NAME],
  ["a".repeat(60), FULL_NAME],
  [`Ann ${"b".repeat(46)}`, "Name must be shorter than 50 characters."],
])("refuses %j", (text, error) => expect(validateFullName(text)).toEqual({ error }));

const USER = { id: "u", name: "Ann Lee", email: "ann@mail.example", is_email_valid: true };

function open<Controller>(useController: () => Controller, answers: TestAnswers) {
  const backend = createTestBackend({ "GET /users/me": USER, ...answers });
  return { ...renderHook(useController, { wrapper: backend.wrapper }), ...backend };
}

it("saves a new address and closes once the record is current", async () => {
  const { result, sent } = open(useEmailChangeController, { "PATCH /users/me": USER });
  await waitFor(() => expect(result.current.email).toBe(USER.email));

  act(() => result.current.handleEmailChange("ann@mail"));
  await act(() => result.current.handleSubmit());
  expect(result.current.error).toEqual({ kind: "validation", message: "Please check for typos" });
  expect(sent.filter(({ body }) => body)).toEqual([]);

  act(() => result.current.handleEmailChange(" ann@new.example "));
  expect(result.current.error).toBeUndefined();
  await act(() => result.current.handleSubmit());
  expect(sent.filter(({ body }) => body)).toEqual([
    { line: "PATCH /users/me", body: { email: "ann@new.example" } },
  ]);
  expect(router.back).toHaveBeenCalledOnce();
});

it.each([
  [refusal(422, "email_invalid_error"), "verification", "We weren't able to verify your email"],
  [refusal(422, "other"), "generic", "We couldn't save your email. Please try again."],
])("keeps what was typed when the address is refused", async (answer, kind, message) => {
  const { result } = open(useEmailChangeController, { "PATCH /users/me": answer });
  await waitFor(() => expect(result.current.email).toBe(USER.email));
  act(() => result.current.handleEmailChange("ann@new.example"));
  await act(() => result.current.handleSubmit());
  expect(result.current).toMatchObject({ error: { kind, message }, email: "ann@new.example" });
  expect(router.back).not.toHaveBeenCalled();
});

it("says that an address was saved when only its check is unknown", async () => {
  let isSaved = false;
  const { result } = open(useEmailChangeController, {
    "GET /users/me": () => (isSaved ? refusal(422) : USER),
    "PATCH /users/me": () => {
      isSaved = true;
      return USER;
    },
  });
  await waitFor(() => expect(result.current.email).toBe(USER.email));
  await act(() => result.current.handleSubmit());
  expect(result.current.error?.message).toMatch(/^We saved your email, but/);
  expect(result.current.isSubmitting).toBe(false);
});

it("offers the support's help only with a name that the backend refuses", async () => {
  const { result } = open(useNameChangeController, { "PATCH /users/me": refusal(422, "user_name_invalid") });
  await waitFor(() => expect(result.current.name).toBe(USER.name));
  act(() => result.current.handleNameChange("Ann"));
  await act(() => result.current.handleSubmit());
  expect(result.current.error).toEqual({ kind: "validation", message: FULL_NAME });
  act(() => result.current.handleNameChange("Ann Leeson"));
  await act(() => result.current.handleSubmit());
  expect(result.current.error).toEqual({ kind: "verification", message: FULL_NAME });
  result.current.handleContactSupport();
  expect(router.navigate).toHaveBeenCalledWith({
    pathname: "/support",
    params: { mode: "new", text: "I need help validating my full legal name." },
  });
});
