// @vitest-environment jsdom
import { cleanup, render } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { Slot } from "./slot";

afterEach(cleanup);

interface ProbeProps {
  className?: string;
  style?: unknown;
  testID?: string;
}

let received: ProbeProps = {};
const Probe = (props: ProbeProps) => {
  received = props;
  return null;
};

it("lays its props under those of its child", () => {
  render(
    <Slot className="h-9 bg-neutral-weak" testID="slot" style={{ top: 1, left: 1 }}>
      <Probe className="h-11" style={{ left: 2 }} />
    </Slot>,
  );
  expect(received).toEqual({ className: "bg-neutral-weak h-11", testID: "slot", style: { top: 1, left: 2 } });

  render(
    <Slot style={[{ top: 1 }]} testID="slot">
      <Probe testID="child" style={{ left: 2 }} />
    </Slot>,
  );
  expect(received).toMatchObject({ testID: "child", style: [[{ top: 1 }], { left: 2 }] });
});

it("refuses two children", () => {
  expect(() =>
    render(
      <Slot>
        <i />
        <i />
      </Slot>,
    ),
  ).toThrow();
});
