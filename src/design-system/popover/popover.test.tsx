// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen, waitFor } from "@testing-library/react";
import { Pressable, Text } from "react-native";
import { afterEach, describe, expect, it, vi } from "vitest";
import { FloatingPopover, FloatingPopoverProvider } from "./index";
import { placePopover } from "./placement";

afterEach(cleanup);

const GEOMETRY = { margin: 16, maxContentWidth: 296, pointerSize: 20, pointerTipToContentTop: 12 };
const anchorAt = (x: number) => ({ x, y: 100, width: 40, height: 40 });

describe("a popover's place", () => {
  it.each([
    { where: "under its trigger", x: 160, host: 360, left: 32, arrowLeft: 138 },
    { where: "off the right edge", x: 320, host: 360, left: 48, arrowLeft: 256 },
    { where: "off the left edge", x: 0, host: 360, left: 16, arrowLeft: 24 },
  ])("is $where", ({ x, host, left, arrowLeft }) => {
    expect(placePopover(anchorAt(x), GEOMETRY, host)).toMatchObject({
      left,
      arrowLeft,
      top: 152,
      arrowTop: -8,
    });
  });

  it("shrinks to what a narrow host leaves", () => {
    expect(placePopover(anchorAt(0), GEOMETRY, 20).maxWidth).toBe(1);
  });
});

function Trigger({ name, log }: { name: string; log?: (line: string) => void }) {
  return (
    <FloatingPopover
      content={() => <Text>{`About ${name}`}</Text>}
      onOpenChange={(isOpen) => log?.(`${name} ${isOpen}`)}
    >
      {({ open }) => (
        <Pressable onPress={open}>
          <Text>{name}</Text>
        </Pressable>
      )}
    </FloatingPopover>
  );
}

const open = async (name: string) => {
  fireEvent.click(screen.getByText(name));
  await waitFor(() => screen.getByText(`About ${name}`));
};

describe("the popovers of an app", () => {
  it("are one at a time, each closed before the next reports open", async () => {
    const log = vi.fn();
    render(
      <FloatingPopoverProvider>
        <Trigger name="A" log={log} />
        <Trigger name="B" log={log} />
      </FloatingPopoverProvider>,
    );
    await open("A");
    await open("B");
    expect(screen.queryByText("About A")).toBeNull();
    expect(log.mock.calls.flat()).toEqual(["A true", "A false", "B true"]);
  });

  it("close with the back button, which goes no further", async () => {
    render(
      <FloatingPopoverProvider>
        <Trigger name="A" />
      </FloatingPopoverProvider>,
    );
    await open("A");
    act(() => __phone.hardwareBack.press());
    expect(screen.queryByText("About A")).toBeNull();
  });

  it("close with the screen they belong to", async () => {
    const log = vi.fn();
    const page = (isHere: boolean) => (
      <FloatingPopoverProvider>{isHere && <Trigger name="A" log={log} />}</FloatingPopoverProvider>
    );
    const { rerender } = render(page(true));
    await open("A");
    rerender(page(false));
    expect(screen.queryByText("About A")).toBeNull();
    expect(log).toHaveBeenLastCalledWith("A false");
  });

  it("need their host", () => {
    vi.spyOn(console, "error").mockImplementation(() => {});
    expect(() => render(<Trigger name="A" />)).toThrow(
      "FloatingPopover must be rendered inside FloatingPopoverProvider",
    );
  });
});
