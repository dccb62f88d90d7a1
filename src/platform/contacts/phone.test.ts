import { beforeEach, describe, expect, it } from "vitest";
import { useAddressBookStore } from "./address-book";
import { contactFormActions, useContactFormStore } from "./contact-form-store";
import { createContacts } from "./phone";

const contacts = createContacts();

const person = (id: string, firstName: string, ...numbers: string[]) => ({
  id,
  firstName,
  lastName: "",
  organizationName: "",
  phones: numbers.map((value) => ({ label: "Mobile", value })),
});

beforeEach(() => {
  globalThis.__phone.permissions.set("contacts", "granted");
  useAddressBookStore.setState({
    contacts: [
      person("1", "Ada", "(917) 555-0142", "020 7946 0321"),
      person("2", "Ben", "+44 20 7946 0321"),
      { ...person("3", "Cleo", "(212) 917-0100"), lastName: "Park", starred: true },
      person("4", "Nobody"),
    ],
  });
});

describe("looking up a contact", () => {
  it("finds the holder of a number however it is written", async () => {
    for (const number of ["+19175550142", "917.555.0142", "1 917 555 0142"])
      expect(await contacts.lookupByPhone(number)).toMatchObject({ id: "1", displayName: "Ada" });
    expect(await contacts.lookupByPhone("+442079460321")).toMatchObject({ id: "2" });
    expect(await contacts.lookupByPhone("5550142")).toBeNull();
    expect(await contacts.lookupByPhone("anonymous")).toBeNull();
  });

  it("follows changes of the address book", async () => {
    expect(await contacts.lookupByPhone("+12125550177")).toBeNull();
    expect(await contacts.addPhoneNumberToContact("4", "212-555-0177")).toBe(true);
    expect(await contacts.lookupByPhone("+12125550177")).toMatchObject({ id: "4" });
    expect(await contacts.addPhoneNumberToContact("99", "212-555-0178")).toBe(false);
    const add = (value: string) => globalThis.__phone.contacts.add({ phones: [{ label: "", value }] });
    const ids = ["212-555-0178", "212-555-0179"].map(add);
    expect((await contacts.getMinimalContactsByIds(ids)).map(({ phoneNumbers }) => phoneNumbers)).toEqual([
      ["212-555-0178"],
      ["212-555-0179"],
    ]);
  });

  it("answers the contacts that exist", async () => {
    expect(await contacts.getContactDetail("99")).toBeNull();
    expect(await contacts.getMinimalContactsByIds(["99", "2"])).toEqual([
      {
        id: "2",
        phoneNumbers: ["+44 20 7946 0321"],
        phoneNumberLabels: { "+44 20 7946 0321": "Mobile" },
      },
    ]);
  });
});

it("tells nothing about the contacts that the app may not read", async () => {
  globalThis.__phone.permissions.set("contacts", "denied");
  expect(await contacts.lookupByPhone("+19175550142")).toBeNull();
  expect(await contacts.getContactDetail("1")).toBeNull();
  expect(await contacts.getRankedContacts({}, 15)).toEqual([]);
  expect(await contacts.getDialerContactSuggestions("917", "US", 1)).toEqual([]);
  expect(await contacts.addPhoneNumberToContact("1", "+12125550177")).toBe(false);
});

describe("suggesting contacts to the dialer", () => {
  const suggested = async (input: string, limit = 5) =>
    (await contacts.getDialerContactSuggestions(input, "US", limit)).map(
      ({ contact }) => contact.displayName,
    );

  it.each([
    ["917", ["Ada", "Cleo Park"]],
    ["+1917", ["Ada"]],
    ["5550", ["Ada"]],
    ["+44", ["Ben"]],
    ["9175550142", []],
    ["", []],
  ])("continues %j with %j", async (input, names) => {
    expect(await suggested(input)).toEqual(names);
  });

  it("keeps to the limit", async () => {
    expect(await suggested("917", 1)).toEqual(["Ada"]);
  });
});

it("ranks those who can be called, the closest first, without the user's own card", async () => {
  const user = { lastName: "park", personalNumber: "+442079460321" };
  const ranked = await contacts.getRankedContacts(user, 15);
  expect(ranked.map(({ id }) => id)).toEqual(["3", "1"]);
  expect(ranked[0]).toMatchObject({ initials: "CP", phoneNumbers: ["(212) 917-0100"] });
  expect(ranked[0]?.score).toBeGreaterThanOrEqual(6);
});

describe("contact forms", () => {
  it("cannot be shown without their host", async () => {
    await expect(contacts.presentCreateForm()).rejects.toThrow();
  });

  it("resolve once they are closed, one at a time", async () => {
    const detach = contactFormActions.attachHost();
    const form = contacts.presentCreateFormWithPhone("+12125550100");
    expect(useContactFormStore.getState().request).toEqual({ mode: "create", phoneNumber: "+12125550100" });
    await expect(contacts.presentEditForm("1")).rejects.toThrow();
    contactFormActions.close();
    await expect(form).resolves.toBeUndefined();
    await expect(contacts.presentEditForm("99")).rejects.toThrow();
    detach();
  });
});
