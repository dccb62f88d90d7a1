import { expect, it } from "vitest";
import { getInitials } from "./home/initials";
import { getUpdateInfo } from "./home/update-info";
import { formatDateOfBirth, toDisplayNumber } from "./profile/profile-texts";

it.each([
  ["Ab-Cd Ef", "AE"],
  ["Ab Cd Ef", "AC"],
  ["Éa Öb", "AB"],
  ["R2D2", "R"],
  ["12345", "?"],
  ["  ", "?"],
])("stands for %j with %j", (name, initials) => expect(getInitials(name)).toBe(initials));

it("tells which update runs", () => {
  const update = { runtimeVersion: "2.1.0", isEmbeddedLaunch: false, updateId: "9f8e7d", channel: "beta" };
  const shipped = { ...update, isEmbeddedLaunch: true };
  expect(getUpdateInfo(true, update)).toBe("Update beta · 9f8e · runtime 2.1.");
  expect(getUpdateInfo(true, { ...update, channel: null, runtimeVersion: null })).toBe("Update · 9f8e");
  expect(getUpdateInfo(true, shipped)).toBe("Embedded bundle · runtime 2.1.");
  expect(getUpdateInfo(true, { ...shipped, runtimeVersion: null })).toBeUndefined();
  expect(getUpdateInfo(false, update)).toBeUndefined();
});

it.each([
  ["+1 212-555-0100", "(212) 555-0100"],
  ["212.555.0100", "(212) 555-0100"],
  ["+44 20 7946 0000", "+44 20 7946 0000"],
  ["+47 22 12 34 56", "+47 22 12 34 56"],
  ["Unknown phone", "Unknown phone"],
])("shows the number %j as %j", (number, shown) => expect(toDisplayNumber(number)).toBe(shown));

it.each([
  ["1984-05-17", "05/17/1984"],
  ["1984-05-17T23:30:00Z", "05/17/1984"],
  ["0001-01-01", undefined],
  ["", undefined],
  ["soon", undefined],
])("shows the birthday %j as %j", (stored, shown) => expect(formatDateOfBirth(stored)).toBe(shown));
