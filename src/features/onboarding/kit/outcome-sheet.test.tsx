// @vitest-environment jsdom
import { render, screen } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { NON_DISMISSIBLE_VARIANTS, OnboardingOutcomeSheetContent } from "./outcome-sheet";

// NON_DISMISSIBLE_VARIANTS serves here as the list of all variants.
it("closes only where a form could be left, and never without a way to close", () => {
  const onDismissRequest = vi.fn();
  const closable = [...NON_DISMISSIBLE_VARIANTS].filter((variant) => {
    const { unmount } = render(
      <OnboardingOutcomeSheetContent {...{ variant, onDismissRequest }} title="Title" body="Body" />,
    );
    const close = screen.queryByRole("button", { name: "Close" });
    // Clicked before unmounting, so that the count below proves that the button reaches the
    // callback.
    close?.click();
    unmount();
    return close;
  });
  expect(closable).toEqual(["waitlist-eligible"]);
  expect(onDismissRequest).toHaveBeenCalledOnce();
  // The same variant without a callback has no button at all.
  render(<OnboardingOutcomeSheetContent variant="waitlist-eligible" title="Title" body="Body" />);
  expect(screen.queryByRole("button")).toBeNull();
});
