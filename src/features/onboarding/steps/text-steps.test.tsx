// @vitest-environment jsdom
import { screen, waitFor } from "@testing-library/react";
import type { ReactNode } from "react";
import { expect, it } from "vitest";
import { refusal } from "#/src/api/testing";
import type { OnboardingContext, ResumeCheckpoint } from "../machine/types";
import { BirthdayScreen } from "./birthday/birthday-screen";
import { EmailScreen } from "./email/email-screen";
import { NameCaptureScreen } from "./name/name-capture-screen";
import { openStep } from "./testing";

interface TextStep {
  checkpoint: ResumeCheckpoint;
  Screen: () => ReactNode;
  /** Texts that the step refuses, and the errors that it shows for them. */
  refused: Record<string, string>;
  answer: string;
  body: object;
  /** An error code with which the backend refuses the answer, and the text that the step shows for it. */
  refusal: [code: string, message: string];
  recorded: Partial<OnboardingContext>;
  next: string;
}

const NAME_ERROR = "Enter your full legal name as it appears on your ID.";
const EMAIL_ERROR = "Please enter a valid email address.";

const STEPS: TextStep[] = [
  {
    checkpoint: "name-capture",
    Screen: NameCaptureScreen,
    refused: { "": NAME_ERROR, " Ada-Lee ": NAME_ERROR },
    answer: "  Ada  Moreno ",
    body: { name: "Ada  Moreno" },
    refusal: ["user_name_invalid", NAME_ERROR],
    recorded: { name: "Ada  Moreno" },
    next: "email",
  },
  {
    checkpoint: "email",
    Screen: EmailScreen,
    refused: { "  ": "Please enter your email address.", "ada@moreno": EMAIL_ERROR, "a b@c.de": EMAIL_ERROR },
    answer: " Ada@Moreno.test ",
    body: { email: "Ada@Moreno.test" },
    refusal: ["email_invalid_error", EMAIL_ERROR],
    recorded: { email: "Ada@Moreno.test" },
    next: "communication-preference",
  },
  {
    checkpoint: "birthday",
    Screen: BirthdayScreen,
    refused: {
      "": "Enter your date of birth.",
      "0115199": "Enter your date of birth in MM/DD/YYYY format.",
      "02301990": "Enter a valid date of birth.",
      "01152999": "Enter a valid date of birth.",
    },
    answer: "01151990",
    body: { dob: "1990-01-15" },
    refusal: ["dob_invalid", "Enter a valid date of birth."],
    recorded: { birthday: "01/15/1990" },
    next: "address",
  },
];

it.each(STEPS)("$checkpoint: saves a good answer alone, then goes on", async (step) => {
  const [code, message] = step.refusal;
  const saves = [refusal(422, code), {}];
  const { type, press, enter, lines, sent, ...flow } = openStep(step.checkpoint, <step.Screen />, {
    context: step.checkpoint === "name-capture" ? { name: "" } : {},
    answers: { "PATCH /users/me": () => saves.shift() },
  });
  const field = `onboarding.${step.checkpoint}.input`;
  const alert = () => screen.queryByRole("alert")?.textContent ?? "";

  for (const [text, fault] of Object.entries(step.refused)) {
    type(field, `${text}1`);
    type(field, text);
    expect(alert()).toBe("");
    await press(`onboarding.${step.checkpoint}.continue`);
    expect(alert()).toContain(fault);
  }
  expect(lines()).toEqual([]);

  type(field, step.answer);
  await enter(field);
  await screen.findByText(message);
  expect(flow.step()).toBe(step.checkpoint);

  await enter(field, 2);
  await waitFor(() => expect(flow.step()).toBe(step.next));
  expect(sent.map(({ body }) => body)).toEqual([step.body, step.body]);
  expect(flow.context()).toMatchObject(step.recorded);
});
