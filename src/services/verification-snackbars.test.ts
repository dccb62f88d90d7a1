import { expect, it } from "vitest";
import {
  isVerificationSnackbarRoute,
  shouldShowEmailVerificationSnackbar,
  shouldShowNameVerificationSnackbar,
} from "./verification-snackbars";

it.each([
  [undefined, "nothing"],
  [{ email: "a@b.example", isNameValid: true, isEmailValid: true }, "nothing"],
  [{ email: "a@b.example", isNameValid: false, isEmailValid: false }, "name"],
  [{ email: "a@b.example", isEmailValid: false }, "email"],
  [{ email: "", isNameValid: true, isEmailValid: false }, "nothing"],
  [{ isEmailValid: false }, "nothing"],
])("asks a user like %o for %s", (user, asked) => {
  const name = shouldShowNameVerificationSnackbar(user) && "name";
  const email = shouldShowEmailVerificationSnackbar(user) && "email";
  expect([name, email].filter(Boolean).join() || "nothing").toBe(asked);
});

it("stands on the first screen of four tabs", () => {
  const paths = ["/recents", "/contacts", "/voicemail", "/settings", "/dialer", "/settings/profile", "/"];
  expect(paths.filter(isVerificationSnackbarRoute)).toEqual(paths.slice(0, 4));
});
