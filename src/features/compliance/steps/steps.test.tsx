// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import type { ReactNode } from "react";
import { afterEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import { ChangeServiceTypeScreen } from "./change-service-type-screen";
import { HaveUsedIpRelayScreen } from "./have-used-ip-relay-screen";
import { SignContentScreen } from "./sign-content-screen";
import { getContentLift } from "./use-keyboard-spaces";

const phone = vi.hoisted(() => {
  const stack = { key: "stack", routes: [{ name: "(tabs)" }, { name: "compliance/step" }] };
  return {
    stack,
    params: {} as Record<string, string | string[]>,
    replace: vi.fn(),
    navigate: vi.fn(),
    toast: vi.fn(),
    navigation: {
      getState: () => stack,
      setOptions: () => {},
      dispatch: vi.fn(() => void stack.routes.splice(1)),
    },
  };
});

vi.mock("expo-router", () => ({
  router: { replace: phone.replace, navigate: phone.navigate },
  useRouter: () => ({}),
  useNavigation: () => phone.navigation,
  useLocalSearchParams: () => phone.params,
}));
vi.mock("#/src/design-system/toast", () => ({ toast: { error: phone.toast } }));

const signed = (form_id: string) => ({ form_id, withdrew: false, created_at: "2026-01-01T00:00:00Z" });

/** A backend for a user who has signed the forms named; more answers may change it. */
async function open(step: ReactNode, targetForm: string | string[], answers: TestAnswers = {}) {
  phone.stack.routes = [{ name: "(tabs)" }, { name: "compliance/step" }];
  phone.params = { targetForm };
  const backend = createTestBackend({
    "GET /compliance/forms": {
      forms: [
        { id: "f1", name: "IP CTS" },
        { id: "f2", name: "IP Relay" },
      ],
    },
    "GET /compliance/consents": { consents: [] },
    "GET /settings": { voice_gender: "" },
    "GET /users/me": { name: "Ada  Moreno", is_name_valid: true },
    "PATCH /settings": {},
    "POST /compliance/consent": {},
    ...answers,
  });
  const view = render(
    <I18nProvider i18n={i18n}>
      <backend.wrapper>{step}</backend.wrapper>
    </I18nProvider>,
  );
  await waitFor(() => expect(backend.queryClient.isFetching()).toBe(0));
  const bodies = (line: string) => backend.sent.filter((sent) => sent.line === line).map(({ body }) => body);
  return { ...backend, ...view, bodies };
}

const button = (part: string) => screen.getByTestId(`change-service-type-${part}`);
const press = (part: string) => act(async () => button(part).click());
async function pressChange() {
  await waitFor(() => expect(button("change").ariaDisabled).not.toBe("true"));
  await press("change");
}
const isOpen = () => phone.stack.routes.length > 1;

afterEach(() => {
  cleanup();
  vi.clearAllMocks();
});

it.each([
  ["IP CTS", "", { communication_preference: "speaking", voice_gender: "neutral" }, "sign-content"],
  ["IP CTS", "feminine", { communication_preference: "speaking" }, "sign-content"],
  ["IP Relay", "", { communication_preference: "typing" }, "have-used-ip-relay"],
])("changes the service to %s for a user with the voice %j", async (form, voice, body, next) => {
  const { bodies } = await open(<ChangeServiceTypeScreen />, form, {
    "GET /settings": { voice_gender: voice },
  });
  await pressChange();
  expect(bodies("PATCH /settings")).toEqual([body]);
  expect(phone.replace).toHaveBeenCalledExactlyOnceWith(
    `/compliance/${next}?targetForm=${encodeURIComponent(form)}`,
  );
});

it("changes the service without a further step when its form is signed", async () => {
  const { bodies } = await open(<ChangeServiceTypeScreen />, "IP Relay", {
    "GET /compliance/consents": { consents: [signed("f2")] },
  });
  expect(isOpen()).toBe(true);
  await pressChange();
  expect(bodies("PATCH /settings")).toHaveLength(1);
  expect(phone.replace).not.toHaveBeenCalled();
  expect(isOpen()).toBe(false);
});

const SIGNING = "compliance/sign-content";

it.each([
  ["nobody signs for a service that is still off", ChangeServiceTypeScreen, "change", SIGNING, false],
  ["without a side question's answer one can sign", HaveUsedIpRelayScreen, "used-ip-relay-no", SIGNING, true],
  ["what was opened after the flow stays", ChangeServiceTypeScreen, "change", "profile-name", true],
])("when a refusal comes late, %s", async (_what, Step, answerButton, openByThen, staysOpen) => {
  let refuse = (_answer: Response) => {};
  const answer = new Promise<Response>((resolve) => {
    refuse = resolve;
  });
  const { unmount } = await open(<Step />, "IP Relay", { "PATCH /settings": () => answer });
  await waitFor(() => expect(button(answerButton).ariaDisabled).not.toBe("true"));
  await press(answerButton);
  expect(phone.replace).toHaveBeenCalledOnce();
  unmount();
  phone.stack.routes = [{ name: "(tabs)" }, { name: openByThen }];
  refuse(refusal(422));
  await waitFor(() => expect(phone.toast).toHaveBeenCalledWith("Something went wrong"));
  expect(isOpen()).toBe(staysOpen);
});

it("asks its question in the only heading", async () => {
  await open(<HaveUsedIpRelayScreen />, "IP Relay");
  expect(screen.getAllByRole("heading").map(({ textContent }) => textContent)).toEqual([
    "Have you used IP Relay before?",
  ]);
});

it("asks nothing any more once the form is signed", async () => {
  await open(<HaveUsedIpRelayScreen />, "IP Relay", {
    "GET /compliance/consents": { consents: [signed("f2")] },
  });
  await waitFor(() => expect(isOpen()).toBe(false));
});

it("closes a step that was opened for no single form", async () => {
  const { sent } = await open(<SignContentScreen />, ["IP CTS", "IP CTS"]);
  await waitFor(() => expect(isOpen()).toBe(false));
  expect(sent.some(({ line }) => line.startsWith("POST"))).toBe(false);
});

it("offers the user's name once, and asks for another name that the backend doesn't accept", async () => {
  const consents = { consents: [] as object[] };
  const { bodies } = await open(<SignContentScreen />, "IP CTS", {
    "GET /compliance/consents": () => consents,
    "GET /users/me": { name: "Ada  Moreno", is_name_valid: false },
    "POST /compliance/consent": () => void consents.consents.push(signed("f1")),
  });
  const field = screen.getByTestId<HTMLInputElement>("change-service-type-sign-content-signature");
  expect(field.value).toBe("Ada  Moreno");
  const type = (value: string) => fireEvent.change(field, { target: { value } });
  type("");
  expect(field.value).toBe("");
  await press("sign-content-submit");
  type("Ada 2");
  await press("sign-content-submit");
  await screen.findByText("Signature can't include numbers.");
  expect(bodies("POST /compliance/consent")).toEqual([]);

  type("\tAda   Moreno ");
  await press("sign-content-submit");
  expect(bodies("POST /compliance/consent")).toEqual([
    { form_id: "f1", signature_name: "Ada Moreno", withdrew: false },
  ]);
  await waitFor(() => expect(phone.navigate).toHaveBeenCalledExactlyOnceWith("/profile-name"));
  expect(isOpen()).toBe(false);
});

it("tells of a refused agreement and takes the next, with the time of its own press", async () => {
  const answers = [refusal(422), {}];
  const { bodies } = await open(<SignContentScreen />, "IP Relay", {
    "POST /compliance/consent": () => answers.shift(),
  });
  await press("sign-content-submit");
  await waitFor(() => expect(phone.toast).toHaveBeenCalledOnce());
  expect(isOpen()).toBe(true);
  await press("sign-content-submit");
  await waitFor(() => expect(isOpen()).toBe(false));
  const [, second] = bodies("POST /compliance/consent") as { accepted_at: string }[];
  expect(second).toEqual({ accepted_at: second?.accepted_at, form_id: "f2", withdrew: false });
  expect(Date.now() - Date.parse(second?.accepted_at ?? "")).toBeLessThan(5_000);
  expect(phone.navigate).not.toHaveBeenCalled();
});

it.each([
  [300, 1, 244],
  [300, 0, 0],
  [56, 1, 0],
  [40, 1, 0],
])("lifts the content for a keyboard of %s at %s by %s", (height, progress, lift) => {
  expect(getContentLift(height, progress, 72)).toBe(lift);
});

it("says that the form can't be loaded, and tries again when asked to", async () => {
  const consents = [refusal(404), { consents: [] }];
  await open(<SignContentScreen />, "IP CTS", { "GET /compliance/consents": () => consents.shift() });
  await screen.findByText("Couldn't load the consent form.");
  expect(button("sign-content-submit").textContent).toBe("Try again");
  await press("sign-content-submit");
  await waitFor(() => expect(button("sign-content-submit").textContent).toBe("Sign"));
  await press("sign-content-submit");
  expect(isOpen()).toBe(false);
});
