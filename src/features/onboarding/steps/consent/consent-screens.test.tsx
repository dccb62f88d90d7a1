// @vitest-environment jsdom
import { screen, waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import { refusal } from "#/src/api/testing";
import { openStep } from "../testing";
import { IpCtsConsentScreen } from "./ip-cts-consent-screen";
import { IpRelayConsentScreen } from "./ip-relay-consent-screen";

const FORMS = {
  forms: [
    { id: "f1", name: "IP CTS" },
    { id: "f2", name: "IP Relay" },
  ],
};
/** Waits for the button: it appears only after the time that reading the statement takes. */
const toBeSigned = (button: string) => screen.findByRole("button", { name: button }, { timeout: 3000 });
const isDisabled = (testID: string) => screen.getByTestId(testID).getAttribute("aria-disabled") === "true";

it("signs with the name of the user, mended where it has to be", async () => {
  const posts = [refusal(422), {}];
  const step = openStep("ip-cts-consent", <IpCtsConsentScreen />, {
    context: { name: "Ada  Moreno ", ssnSubmitted: true, communicationPreference: "speaking" },
    answers: { "GET /compliance/forms": FORMS, "POST /compliance/consent": () => posts.shift() },
  });
  const field = "onboarding.ip-cts-consent.signature";
  const button = "onboarding.ip-cts-consent.agree";
  expect(isDisabled(button)).toBe(true);
  await waitFor(() => expect(isDisabled(button)).toBe(false));

  step.type(field, "");
  expect(isDisabled(button)).toBe(true);
  step.type(field, "Ada");
  await toBeSigned("Sign & Continue");
  await step.press(button);
  expect(screen.getByRole("alert").textContent).toContain("Sign using your first and last name.");
  expect(posts).toHaveLength(2);

  step.type(field, " Ada   Moreno");
  await step.enter(field);
  await screen.findByText("Please check your signature and try again.");
  await step.press(button);
  await waitFor(() => expect(step.context()).toMatchObject({ ipCtsConsented: true }));
  expect(step.sent).toContainEqual({
    line: "POST /compliance/consent",
    body: { form_id: "f1", signature_name: "Ada Moreno", withdrew: false },
  });
});

it("records when the user confirmed, anew at each try", async () => {
  const posts = [refusal(400), {}];
  const step = openStep("ip-relay-consent", <IpRelayConsentScreen />, {
    context: { ssnSubmitted: true, communicationPreference: "typing", voice: "neutral" },
    answers: { "GET /compliance/forms": FORMS, "POST /compliance/consent": () => posts.shift() },
  });
  const button = "onboarding.ip-relay-consent.agree";
  await waitFor(() => expect(isDisabled(button)).toBe(false));
  await toBeSigned("I Confirm");
  await step.press(button);
  await screen.findByText("Please review the consent and try again.");
  await step.press(button);
  await waitFor(() => expect(step.context()).toMatchObject({ ipRelayConsented: true }));

  const bodies = step.sent
    .filter(({ line }) => line === "POST /compliance/consent")
    .map(({ body }) => body as { accepted_at: string });
  const times = bodies.map(({ accepted_at }) => accepted_at);
  expect(bodies[0]).toEqual({ form_id: "f2", accepted_at: times[0], withdrew: false });
  expect(times.every((time) => new Date(time).toISOString() === time)).toBe(true);
  expect(times[1] && times[0] && times[1] > times[0]).toBe(true);
});

it("says that a form can't be loaded, and tries again when asked to", async () => {
  const forms = [refusal(404), FORMS];
  const step = openStep("ip-relay-consent", <IpRelayConsentScreen />, {
    context: { ssnSubmitted: true, communicationPreference: "typing", voice: "neutral" },
    answers: { "GET /compliance/forms": () => forms.shift() },
  });
  await screen.findByText("Couldn't load the consent form.");
  await toBeSigned("Try again");
  await step.press("onboarding.ip-relay-consent.agree");
  await screen.findByText("I Confirm");
  expect(screen.queryByText("Couldn't load the consent form.")).toBeNull();
});
