// @vitest-environment jsdom
import { waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import type { NativePermissionStatus } from "#/src/platform/permissions";
import { usePermissionsStore } from "#/src/services/permissions";
import type { OnboardingContext } from "../../machine/types";
import { openStep } from "../testing";
import { CommunicationPreferenceScreen } from "./communication-preference-screen";
import { VoiceScreen } from "./voice-screen";

const PATH = "PATCH /settings";

it.each<[string, Partial<OnboardingContext>, NativePermissionStatus, object, Partial<OnboardingContext>]>([
  [
    "speaking",
    { defaultIdentityPending: true },
    "limited",
    { communication_preference: "speaking", voice_gender: "neutral", identity: "deaf" },
    { communicationPreference: "speaking", contactsPermissionResult: "limited" },
  ],
  [
    "typing",
    { communicationPreference: "speaking", contactsPermissionResult: "granted" },
    "blocked",
    { communication_preference: "typing" },
    { communicationPreference: "typing", contactsPermissionResult: null },
  ],
])(
  "saves a user who is %s, and goes on with what may be read of the phone",
  async (choice, context, contacts, body, next) => {
    const { statuses } = usePermissionsStore.getState();
    usePermissionsStore.setState({ statuses: { ...statuses, contacts } });
    const step = openStep("communication-preference", <CommunicationPreferenceScreen />, {
      context,
      answers: { [PATH]: {} },
    });
    await step.press(`onboarding.communication-preference.option.${choice}`);
    expect(step.context()).toMatchObject({ ...next, defaultIdentityPending: false });
    await waitFor(() => expect(step.sent).toContainEqual({ line: PATH, body }));
  },
);

it("saves the chosen voice", async () => {
  const step = openStep("voice", <VoiceScreen />, {
    context: { communicationPreference: "typing" },
    answers: { [PATH]: {} },
  });
  await step.press("onboarding.voice.option.feminine");
  expect(step.context()).toMatchObject({ voice: "feminine" });
  await waitFor(() => expect(step.sent).toContainEqual({ line: PATH, body: { voice_gender: "feminine" } }));
});
