// @vitest-environment jsdom
import { createRoot } from "react-dom/client";
import { Pressable } from "react-native";
import { expect, it, vi } from "vitest";
import "./current-presses";

it("a press counts from the moment a control shows that it can be pressed", async () => {
  const onPress = vi.fn();
  const page = document.body.appendChild(document.createElement("div"));
  const root = createRoot(page);
  root.render(<Pressable role="button" disabled onPress={onPress} />);
  const control = await vi.waitUntil(() => page.querySelector<HTMLElement>("[role=button]"));

  const pressed = new Promise<void>((resolve) => {
    new MutationObserver(() => {
      control.click();
      resolve();
    }).observe(control, { attributeFilter: ["aria-disabled"] });
  });
  root.render(<Pressable role="button" onPress={onPress} />);
  await pressed;
  expect(onPress).toHaveBeenCalledOnce();
});
