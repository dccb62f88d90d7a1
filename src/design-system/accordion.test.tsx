// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { Accordion } from "./accordion";
import { Text } from "./text";

afterEach(cleanup);

it("keeps at most one item open", () => {
  render(
    <Accordion type="single" defaultValue="hours">
      {["hours", "links"].map((value) => (
        <Accordion.Item key={value} value={value}>
          <Accordion.Trigger>
            <Accordion.Title>{value}</Accordion.Title>
          </Accordion.Trigger>
          <Accordion.Content>
            <Text>{`${value} content`}</Text>
          </Accordion.Content>
        </Accordion.Item>
      ))}
    </Accordion>,
  );
  // Closed items render no content, so the texts found belong to the open items.
  const open = () => screen.queryAllByText(/content/).map((element) => element.textContent);
  expect(open()).toEqual(["hours content"]);
  // A string must match the whole text, so this finds the title and not "links content".
  fireEvent.click(screen.getByText("links"));
  expect(open()).toEqual(["links content"]);
  // Looked up by role, because aria-expanded sits on the trigger and not on the title inside it.
  const links = screen.getByRole("button", { name: "links" });
  expect(links.getAttribute("aria-expanded")).toBe("true");
  // Pressing the open item closes it and opens no other.
  fireEvent.click(links);
  expect(open()).toEqual([]);
});
