// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { Text } from "react-native";
import { afterEach, expect, it, vi } from "vitest";
import { Pressable, PressInterceptorContext } from "./pressable";

afterEach(cleanup);

it("lets an interceptor see each press and decide on it", () => {
  const onPress = vi.fn();
  const intercept = vi.fn((testID: string | undefined, action: () => void) =>
    testID === "allowed" ? action : undefined,
  );
  render(
    <PressInterceptorContext value={intercept}>
      {["allowed", "held back"].map((testID) => (
        <Pressable key={testID} testID={testID} onPress={onPress}>
          <Text>{testID}</Text>
        </Pressable>
      ))}
    </PressInterceptorContext>,
  );
  fireEvent.click(screen.getByText("held back"));
  expect(intercept).toHaveBeenCalledOnce();
  expect(onPress).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText("allowed"));
  expect(onPress).toHaveBeenCalledOnce();
});
