// @vitest-environment jsdom
import { cleanup, render, screen } from "@testing-library/react";
import { Button, TextInput, View } from "react-native";
import { afterEach, expect, it } from "vitest";
import { useCover } from "./index";

afterEach(cleanup);

function Cover({ name, isCovering }: { name: string; isCovering?: boolean }) {
  return (
    <View ref={useCover(isCovering)}>
      <Button title={name} />
    </View>
  );
}

const App = ({ covers, isCovering }: { covers: string[]; isCovering?: boolean }) => (
  <View>
    <View>
      <Button title="screen" />
      <TextInput aria-label="field" />
    </View>
    {covers.map((name) => (
      <Cover key={name} name={name} isCovering={isCovering} />
    ))}
    <Button title="toast" />
  </View>
);

function reachable(): string[] {
  const isInert = (element: HTMLElement | null): boolean =>
    element !== null && (element.inert || isInert(element.parentElement));
  return screen
    .getAllByRole("button")
    .filter((button) => !isInert(button))
    .map((button) => button.textContent ?? "");
}

it("leaves in reach what is on top, in whatever order covers go", () => {
  const { rerender } = render(<App covers={["call", "sheet"]} />);
  expect(reachable()).toEqual(["sheet", "toast"]);
  rerender(<App covers={["sheet"]} />);
  expect(reachable()).toEqual(["sheet", "toast"]);
  rerender(<App covers={["sheet"]} isCovering={false} />);
  expect(reachable()).toEqual(["screen", "sheet", "toast"]);
});

it("takes the focus and gives it back, but opens no keyboard", () => {
  const { rerender } = render(<App covers={[]} />);
  const focusReturnsTo = (element: HTMLElement) => {
    element.focus();
    rerender(<App covers={["sheet"]} />);
    expect(document.activeElement?.textContent).toBe("sheet");
    rerender(<App covers={[]} />);
    return document.activeElement === element;
  };
  expect(focusReturnsTo(screen.getByRole("button", { name: "screen" }))).toBe(true);
  expect(focusReturnsTo(screen.getByLabelText("field"))).toBe(false);
});
