import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import type {} from "#/src/platform/keyboard/index.web";
import type {} from "#/src/platform/window/index.web";
import { phoneForEachTest } from "./phone";
import { arrive, openStep } from "./registration-step";

const openPhone = phoneForEachTest();
const KEYBOARD_HEIGHT = 300;

/** From the top of the screen down to the keyboard: what the user has to see while typing. */
const seen = (page: Page, step: string) =>
  page.evaluate((name) => {
    const edges = (selector: string) => {
      const { top, bottom } = document.querySelector(selector)?.getBoundingClientRect() ?? new DOMRect(0, -1);
      return [Math.round(top), Math.round(bottom)];
    };
    return [
      edges(`[data-testid="onboarding.${name}.title"]`),
      edges(`[data-testid^="onboarding.${name}.input"] input`),
      edges('[role="alert"]'),
      edges(`[data-testid="onboarding.${name}.continue"]`),
    ].flat();
  }, step);

const isSorted = (edges: number[]) =>
  edges.every((edge, index) => index === 0 || edge >= (edges[index - 1] ?? 0));

const WINDOWS = [
  [412, 892],
  [360, 640],
] as const;

async function openPhoneStep(): Promise<Page> {
  const page = await openPhone("/");
  await page.getByTestId("onboarding.welcome.get-started").click();
  await arrive(page, "phone");
  return page;
}

test.each(["phone", "name-capture", "birthday"] as const)(
  "nothing is covered while typing on the step %s, in large and small windows and letters",
  async (step) => {
    const page = step === "phone" ? await openPhoneStep() : (await openStep(openPhone, step)).page;
    const field = page.getByTestId(new RegExp(`^onboarding\\.${step}\\.input`)).locator("input");
    await field.fill("");
    await field.press("Enter");
    await page.getByRole("alert").waitFor();
    for (const [width, height] of WINDOWS) {
      await page.setViewportSize({ width, height });
      for (const fontScale of [1, 2]) {
        await page.evaluate(
          ([scale, keyboard]) => {
            window.__phone.window.set({ fontScale: scale });
            window.__phone.keyboard.show(keyboard);
          },
          [fontScale, KEYBOARD_HEIGHT] as const,
        );
        await expect
          .poll(async () => isSorted([0, ...(await seen(page, step)), height - KEYBOARD_HEIGHT]), {
            message: `${width} × ${height}, font scale ${fontScale}`,
          })
          .toBe(true);
      }
    }
  },
);

test("the way back answers on its whole width, at the very edge too", async () => {
  const page = await openPhoneStep();
  const back = page.getByTestId("onboarding.top-bar.back");
  const { x, y, height } = (await back.boundingBox()) ?? { x: 0, y: 0, height: 0 };
  await expect
    .poll(async () => {
      // Tapped until it works: a step that still moves in takes no press.
      await page.touchscreen.tap(x + 6, y + height / 2);
      return page.url();
    })
    .toContain("/welcome");
});
