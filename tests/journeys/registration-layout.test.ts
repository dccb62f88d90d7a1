import type { Page } from "playwright-core";
import { expect, test } from "vitest";
import { createUser } from "#/harness/session";
import type {} from "#/src/platform/keyboard/index.web";
import type {} from "#/src/platform/window/index.web";
import { phoneForEachTest } from "./phone";

const openPhone = phoneForEachTest();
const KEYBOARD_HEIGHT = 300;

/** From the top of the screen down to the keyboard: what the user has to see while typing. */
const seen = (page: Page) =>
  page.evaluate(() => {
    const edges = (selector: string) => {
      const { top, bottom } = document.querySelector(selector)?.getBoundingClientRect() ?? new DOMRect(0, -1);
      return [Math.round(top), Math.round(bottom)];
    };
    return [
      edges('[data-testid$=".title"]'),
      edges("input"),
      edges('[role="alert"]'),
      edges('[data-testid="demo.footer.content"] [role="button"]'),
    ].flat();
  });

const isSorted = (edges: number[]) =>
  edges.every((edge, index) => index === 0 || edge >= (edges[index - 1] ?? 0));

const WINDOWS = [
  [412, 892],
  [360, 640],
] as const;

test("nothing is covered while typing, in large and small windows and letters", async () => {
  const page = await openPhone("/gallery/onboarding", await createUser());
  for (const step of ["name", "phone", "birthday"]) {
    await page.goto(new URL(`/gallery/onboarding?step=${step}`, page.url()).href);
    const field = page.locator("input");
    await field.click();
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
          .poll(async () => isSorted([0, ...(await seen(page)), height - KEYBOARD_HEIGHT]), {
            message: `${step}, ${width} × ${height}, font scale ${fontScale}`,
          })
          .toBe(true);
      }
    }
  }
});

test("a real keyboard alone leads from step to step", async () => {
  const page = await openPhone("/gallery/onboarding?step=name", await createUser());
  await page.getByLabel("Name").focus();
  await page.keyboard.type("Ada Moreno");
  await page.keyboard.press("Enter");
  const number = page.getByPlaceholder("(555) 000-0000");
  await number.and(page.locator(":focus")).waitFor();
  await page.keyboard.type("2125550100");
  await page.keyboard.press("Tab");
  await page.getByRole("button", { name: "Send code" }).and(page.locator(":focus")).waitFor();
  await page.keyboard.press("Enter");
  await page.getByPlaceholder("MM/DD/YYYY").waitFor();
});
