// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { DropdownMenu } from "./dropdown-menu";

afterEach(cleanup);

it("offers its items while expanded and leaves closing to its owner", async () => {
  const edit = vi.fn();
  const remove = vi.fn();
  const onDismissRequest = vi.fn();
  render(
    <DropdownMenu
      expanded
      onDismissRequest={onDismissRequest}
      items={[
        { text: "Edit", onPress: edit },
        "divider",
        { text: "Delete", onPress: remove, enabled: false },
      ]}
    />,
  );
  // The menu is drawn only once its anchor has been measured, so the first query waits for it;
  // after that the second item can be looked up at once.
  fireEvent.click(await screen.findByRole("menuitem", { name: "Edit" }));
  fireEvent.click(screen.getByRole("menuitem", { name: "Delete" }));
  expect(edit).toHaveBeenCalledOnce();
  expect(remove).not.toHaveBeenCalled();
  // Neither the chosen item nor the disabled one may ask for closing. This has to be checked
  // before the back key is pressed, which does ask for it exactly once.
  expect(onDismissRequest).not.toHaveBeenCalled();
  act(() => globalThis.__phone.hardwareBack.press());
  expect(onDismissRequest).toHaveBeenCalledOnce();
});
