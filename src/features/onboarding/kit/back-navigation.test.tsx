// @vitest-environment jsdom
import { cleanup, render } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import {
  BackNavigationProvider,
  useBackNavigationLocked,
  useBackOverride,
  useRegisterBackNavigationLock,
  useRegisterBackOverride,
} from "./back-navigation";

afterEach(cleanup);

/**
 * What the hooks returned in the latest render of Probe, which stands beside the steps under the
 * same provider.
 */
let seen: { override?: () => void; locked: boolean };
function Probe() {
  seen = { override: useBackOverride(), locked: useBackNavigationLocked() };
  return null;
}

function Step({ back, locked = false }: { back?: () => void; locked?: boolean }) {
  useRegisterBackOverride(back);
  useRegisterBackNavigationLock(locked);
  return null;
}

it("goes back by the latest override, which only its owner releases", () => {
  const [first, second] = [vi.fn(), vi.fn()];
  // Both steps stay mounted in each render. An argument that is left out only takes away that
  // step's handler.
  const steps = (...backs: ((() => void) | undefined)[]) => (
    <BackNavigationProvider>
      {["first", "second"].map((name, index) => (
        <Step key={name} back={backs[index]} />
      ))}
      <Probe />
    </BackNavigationProvider>
  );
  // Sibling effects run in order, so the second step registers last and wins.
  const { rerender } = render(steps(first, second));
  expect(seen.override).toBe(second);
  // The first step's cleanup finds the id of the second in the store and leaves it there.
  rerender(steps(undefined, second));
  expect(seen.override).toBe(second);
  rerender(steps());
  expect(seen.override).toBeUndefined();
});

it("stays locked until the last lock is gone, and is never locked outside a registration", () => {
  const steps = (first: boolean, second: boolean) => (
    <BackNavigationProvider>
      <Step locked={first} />
      {second ? <Step locked /> : null}
      <Probe />
    </BackNavigationProvider>
  );
  // The count goes from 2 to 1 to 0. The first lock ends by its prop, the second because its step
  // unmounts.
  const { rerender } = render(steps(true, true));
  rerender(steps(false, true));
  expect(seen.locked).toBe(true);
  rerender(steps(false, false));
  expect(seen.locked).toBe(false);

  // There is no provider here: registering returns early, and both reading hooks fall back to the
  // store that is never changed.
  render([<Step key="step" locked back={() => {}} />, <Probe key="probe" />]);
  expect(seen).toEqual({ override: undefined, locked: false });
});
