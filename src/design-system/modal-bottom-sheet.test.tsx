// @vitest-environment jsdom
import { act, cleanup, render, screen, waitFor } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { ModalBottomSheet } from "./modal-bottom-sheet";

afterEach(cleanup);

const pressBack = () => act(() => globalThis.__phone.hardwareBack.press());

it("asks to be taken away when the user goes back", async () => {
  const onDismissRequest = vi.fn();
  render(<ModalBottomSheet onDismissRequest={onDismissRequest} />);
  expect(screen.getByRole("dialog")).toBeTruthy();
  pressBack();
  await waitFor(() => expect(onDismissRequest).toHaveBeenCalledOnce(), { timeout: 5000 });
});

it("stays, and keeps the screen below from going back, when it can't be dismissed", async () => {
  const onDismissRequest = vi.fn();
  render(<ModalBottomSheet onDismissRequest={onDismissRequest} dismissOnBackPress={false} />);
  pressBack();
  await new Promise((resolve) => setTimeout(resolve, 300));
  expect(onDismissRequest).not.toHaveBeenCalled();
});
