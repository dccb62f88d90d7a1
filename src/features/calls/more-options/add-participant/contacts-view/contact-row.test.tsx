// @vitest-environment jsdom
import { cleanup, render, screen } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { ContactRow } from "./contact-row";
import type { AddParticipantContactsStrings } from "./contract";

afterEach(cleanup);

it.each([
  ["one number", ["+13055550129"], ["Call Rosa"]],
  ["a choice", ["+13055550129", "+13055550130"], [expect.stringContaining("Rosa"), "Call Rosa"]],
])(
  "of somebody with %s a screen reader tells only what can be pressed as a button",
  (_what, numbers, buttons) => {
    const phones = numbers.map((value) => ({ value, label: "mobile" }));
    render(
      <ContactRow
        contact={{ displayName: "Rosa", phones } as never}
        phone={phones[0] as never}
        isOpen={false}
        strings={
          {
            call: "Call",
            callContactAccessibilityLabelTemplate: "Call {name}",
          } as AddParticipantContactsStrings
        }
        onToggle={() => {}}
        onSelectPhone={() => {}}
        onCall={() => {}}
      />,
    );
    const named = screen
      .getAllByRole("button")
      .map((button) => button.getAttribute("aria-label") ?? button.textContent);
    expect(named).toEqual(buttons);
    expect(document.querySelector("[aria-disabled=true]")).toBeNull();
  },
);
