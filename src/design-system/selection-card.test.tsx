// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { SelectionCard } from "./selection-card";

afterEach(cleanup);

it("reports a press to both handlers in order, also when it is selected already", () => {
  const heard: string[] = [];
  render(
    <SelectionCard selected onPressStart={() => heard.push("start")} onSelect={() => heard.push("select")}>
      <SelectionCard.Title>Captions</SelectionCard.Title>
      <SelectionCard.Radio />
    </SelectionCard>,
  );
  // The mark inside is decoration: one radio is read out.
  const card = screen.getByRole("radio", { checked: true });
  fireEvent.click(card);
  expect(heard).toEqual(["start", "select"]);
});

it("ignores presses while disabled", () => {
  const onSelect = vi.fn();
  render(<SelectionCard disabled onSelect={onSelect} />);
  const card = screen.getByRole("radio");
  fireEvent.click(card);
  expect(onSelect).not.toHaveBeenCalled();
  expect(card.getAttribute("aria-disabled")).toBe("true");
});

it("moves a lone title to the optical centre, but not one with a subtitle somewhere below it", () => {
  const titleTransform = () => getComputedStyle(screen.getByText("Title")).transform;
  const { rerender } = render(
    <SelectionCard>
      <SelectionCard.Title>Title</SelectionCard.Title>
    </SelectionCard>,
  );
  expect(titleTransform()).toBe("translateY(1px)");
  rerender(
    <SelectionCard size="compact">
      <SelectionCard.Header>
        <SelectionCard.Text>
          <SelectionCard.Title>Title</SelectionCard.Title>
          <SelectionCard.Subtitle>Subtitle</SelectionCard.Subtitle>
        </SelectionCard.Text>
      </SelectionCard.Header>
    </SelectionCard>,
  );
  expect(titleTransform()).not.toBe("translateY(1px)");
  expect(screen.queryByText("Subtitle")).toBeNull();
});

it("names the card that a member is missing around it", () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  expect(() => render(<SelectionCard.Title>Title</SelectionCard.Title>)).toThrow(
    "Must be used inside <SelectionCard>",
  );
});
