// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { OtpInput, readCode } from "./otp-input";

afterEach(cleanup);

it.each([
  ["a digit", "12", "123", "123"],
  ["an erased digit", "1234", "123", "123"],
  ["a pasted code", "", "42 42", "4242"],
  ["a pasted code behind a beginning", "4", "44242", "4242"],
  ["a code pasted behind a wrong one", "1111", "11114242", "4242"],
  ["a digit behind a wrong code", "1111", "11114", "4"],
  ["a code put in place of a wrong one", "1111", "4242", "4242"],
  ["a letter", "1111", "1111x", "1111"],
  ["a long code", "", "4242 5353 6", "4242", "53536"],
])("takes %s", (_what, current, text, code, rest = "") => {
  expect(readCode(current, text, 4)).toEqual([code, rest]);
});

it("takes a code that comes as one key, and leaves other keys alone", () => {
  const onChangeText = vi.fn();
  const onAutofillFallback = vi.fn();
  render(<OtpInput value="" length={4} testID="code" {...{ onChangeText, onAutofillFallback }} />);
  const field = screen.getByTestId("code-input");
  for (const key of ["F12", "5", "Backspace"]) fireEvent.keyDown(field, { key });
  expect(onChangeText).not.toHaveBeenCalled();
  fireEvent.keyDown(field, { key: "4242" });
  expect(onChangeText.mock.calls).toEqual([["4242", ""]]);
  expect(onAutofillFallback).toHaveBeenCalledOnce();
});

it("shows the cursor in the next cell while it has the focus", () => {
  render(<OtpInput value="42" length={4} onChangeText={() => {}} testID="code" />);
  const cells = () => [0, 1, 2, 3].map((index) => screen.getByTestId(`code-cell-${index}`).textContent);
  expect(cells()).toEqual(["4", "2", "", ""]);
  fireEvent.focus(screen.getByTestId("code-input"));
  expect(cells()).toEqual(["4", "2", "|", ""]);
});
