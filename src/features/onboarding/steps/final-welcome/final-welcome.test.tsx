// @vitest-environment jsdom
import { screen } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { openStep } from "../testing";
import { getWelcomeCheckTopInset } from "./check-inset";
import { WelcomeToMavuScreen } from "./welcome-to-mavu-screen";

vi.mock("#/src/design-system/lottie-view", () => ({ LottieView: () => null }));

it.each<[Parameters<typeof getWelcomeCheckTopInset>[0], number]>([
  [{ viewportHeight: 874 }, 320],
  [{ viewportHeight: 800 }, 293],
  [{ viewportHeight: 800, hasError: true }, 293],
  [{ viewportHeight: 600, fontScale: 1.5, safeAreaBottom: 48, hasError: true }, 96],
  [{ viewportHeight: 0 }, 320],
  [{ viewportHeight: Number.NaN }, 320],
])("places the check in %j", (room, inset) => {
  expect(getWelcomeCheckTopInset(room)).toBe(inset);
});

it("opens the app only once the registration is marked as completed", async () => {
  const updateUser = vi.fn();
  const step = openStep("permissions", <WelcomeToMavuScreen />, {
    context: { assignedNumber: "+12125550123" },
    auth: { updateUser },
  });
  const press = async (answer: () => Promise<unknown>) => {
    updateUser.mockClear().mockImplementationOnce(answer);
    const button = screen.getByTestId("onboarding.welcome-to-mavu.continue");
    button.click();
    await step.press("onboarding.welcome-to-mavu.continue");
    expect(updateUser.mock.calls).toEqual([[{ onboardingCompleted: true }]]);
    return screen.queryByRole("alert")?.textContent;
  };
  const refuse = (message?: string) => async () => ({ error: { message } });

  expect(await press(refuse("Come back tomorrow."))).toContain("Come back tomorrow.");
  expect(await press(refuse())).toContain("Something went wrong. Please try again.");
  expect(await press(() => Promise.reject(new TypeError("Failed to fetch")))).toContain(
    "Failed to complete setup: Check your connection and try again.",
  );
  expect(step.step()).toBe("welcome-to-mavu");
  expect(useAuthRoutingStore.getState().onboarded).toBe(false);

  expect(await press(async () => ({ error: null }))).toBeUndefined();
  expect(step.step()).toBe("complete");
  expect(useAuthRoutingStore.getState()).toMatchObject({ status: "authed", onboarded: true });
});
