import { expect, test, vi } from "vitest";
import { MavuDeviceInfo } from ".";
import { getTotalDiskCapacity } from "./facts";

test.each([
  [-1, 0],
  [Number.NaN, 0],
  [Number.POSITIVE_INFINITY, 0],
  [2 ** 60, 2 ** 53 - 1],
  [1024, 1024],
])("a size of %d counts as %d", (reported, size) => {
  vi.spyOn(MavuDeviceInfo, "getTotalDiskCapacity").mockReturnValue(reported);
  expect(getTotalDiskCapacity()).toBe(size);
});
