// @vitest-environment jsdom
import { screen, waitFor } from "@testing-library/react";
import { expect, it } from "vitest";
import { openStep } from "../testing";
import { AccountTypeScreen } from "./account-type-screen";

/**
 * Reads the state that assistive technology gets. A missing attribute counts as not chosen.
 */
const isChosen = (testID: string) => screen.getByTestId(testID).getAttribute("aria-checked") === "true";

// The leading blanks check that the name is trimmed before its first word is taken; a name of
// blanks alone gets the fallback.
it.each([
  ["  Ada Moreno", "Hey Ada, how do you plan on using Mavu?"],
  ["  ", "Hey there, how do you plan on using Mavu?"],
])("greets %j", (name, title) => {
  openStep("account-type", <AccountTypeScreen />, { context: { name } });
  screen.getByText(title);
});

it("has no accounts for somebody else: the user is told and chooses again", async () => {
  const step = openStep("account-type", <AccountTypeScreen />, { answers: { "PATCH /settings": {} } });
  const other = "onboarding.account-type.option.testingForSomeoneElse";
  await step.press(other);
  expect(isChosen(other)).toBe(true);
  await step.press("onboarding.account-type.demo-unavailable.cta.primary");
  expect(isChosen(other)).toBe(false);
  expect(step.step()).toBe("account-type");
  // Neither choosing the option nor closing the sheet may save anything.
  expect(step.sent).toEqual([]);

  await step.press("onboarding.account-type.option.myself");
  expect(step.step()).toBe("communication-preference");
  // The list holds everything sent since the start, so this also shows that the first choice left
  // no request behind.
  await waitFor(() => expect(step.sent).toEqual([{ line: "PATCH /settings", body: { identity: "deaf" } }]));
});
