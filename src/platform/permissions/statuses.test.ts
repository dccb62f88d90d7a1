import { beforeEach, expect, it } from "vitest";
import { openKeyValue } from "#/src/platform/key-value";
import { readStatuses, refuse, resetStatuses, setStatus } from "./statuses";

beforeEach(resetStatuses);

it("takes a permission for blocked only after an earlier refusal, and forgets that once it is granted", () => {
  expect(refuse("contacts")).toBe("denied");
  expect(refuse("contacts", true)).toBe("denied");
  expect(refuse("contacts")).toBe("blocked");
  expect(readStatuses().contacts).toBe("blocked");
  setStatus("contacts", "granted");
  expect(refuse("contacts")).toBe("denied");
});

it("starts without a damaged record", () => {
  const storage = openKeyValue("phone.permissions");
  for (const key of ["statuses", "refused"]) storage.set(key, '{"contacts":');
  expect(readStatuses().contacts).toBe("denied");
  expect(refuse("contacts")).toBe("denied");
});
