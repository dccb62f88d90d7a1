import { expect, it, vi } from "vitest";
import { MavuContactsModule } from "#/src/platform/contacts";
import { buildBlockedContactRows, getContactBlockedNumbers } from "./rows";

it("gives a contact one row, at the place of the first number", () => {
  const ben = { contactId: "ben", name: "Ben Okafor" };
  const phoneNumbers = ["+17185550177", "+18885550166", "+19175550178"];
  const callers = new Map([
    ["+17185550177", ben],
    ["+19175550178", ben],
  ]);
  expect(buildBlockedContactRows({ phoneNumbers, callers, countryCode: "US" })).toEqual([
    {
      phoneNumber: "+17185550177",
      blockedPhoneNumbers: ["+17185550177", "+19175550178"],
      formattedNumber: "(718) 555-0177",
      displayName: "Ben Okafor",
    },
    {
      phoneNumber: "+18885550166",
      blockedPhoneNumbers: ["+18885550166"],
      formattedNumber: "(888) 555-0166",
      displayName: null,
    },
  ]);
});

it("sends each number of a contact once, and none that isn't one", async () => {
  const values = ["(718) 555-0177", "+1 718 555 0177", "ask Ben", "+44 20 7946 0000"];
  const ben = {
    id: "ben",
    displayName: "Ben",
    firstName: "Ben",
    lastName: "",
    organizationName: "",
    phones: values.map((value) => ({ label: "", value })),
  };
  vi.spyOn(MavuContactsModule, "getContactDetail").mockImplementation(async (id) =>
    id === "ben" ? ben : null,
  );
  expect(await getContactBlockedNumbers("ben", "US")).toEqual(["+17185550177", "+442079460000"]);
  expect(await getContactBlockedNumbers("nobody", "US")).toEqual([]);
});
