// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { findLanguages } from "../../languages";
import { CallLanguageList } from "./language-list";

afterEach(async () => {
  cleanup();
  // Removes a button that is still being animated away.
  document.body.replaceChildren();
  await new Promise((resolve) => setTimeout(resolve));
});

it.each([
  [" SPA ", ["Spanish (US)", "Spanish (Spain)"]],
  ["us", ["English (US)", "Spanish (US)", "English (Australia)", "Russian"]],
  ["zz", []],
])("finds by name and tag, in the list's order: %j", (search, labels) => {
  expect(findLanguages(search).map(({ label }) => label)).toEqual(labels);
});

it("leaves the search with one touch, whatever the keyboard still hands in", () => {
  render(
    <I18nProvider i18n={i18n}>
      <CallLanguageList selected="he-IL" onSelect={() => {}} />
    </I18nProvider>,
  );
  const field = screen.getByLabelText<HTMLInputElement>("Search languages");
  const note = () => screen.queryByText(/^This will be the language/);
  expect(note()).not.toBeNull();
  field.focus();
  fireEvent.change(field, { target: { value: "zz" } });
  screen.getByText("No Results found");
  expect(note()).toBeNull();

  field.addEventListener("blur", () => fireEvent.change(field, { target: { value: "zzz" } }), { once: true });
  fireEvent.mouseDown(screen.getByLabelText("Cancel"), { button: 0, buttons: 1 });
  expect(field.value).toBe("");
  expect(document.activeElement).not.toBe(field);
  expect(document.querySelector("[aria-pressed=true]")?.textContent).toContain("Hebrew");
  expect(note()).not.toBeNull();
});
