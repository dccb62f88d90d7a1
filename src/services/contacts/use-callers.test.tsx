// @vitest-environment jsdom
import { renderHook, waitFor } from "@testing-library/react";
import { beforeEach, expect, it } from "vitest";
import { MavuContactsModule } from "#/src/platform/contacts";
import type {} from "#/src/platform/contacts/phone";
import { useCallers } from "./use-callers";

const MAYA = "+19175550142";
const ADAM = "+16465550119";

const open = (...numbers: string[]) =>
  renderHook(({ isAllowed }) => useCallers(numbers, isAllowed), { initialProps: { isAllowed: true } });
const names = ({ result }: ReturnType<typeof open>) => [...result.current.values()].map(({ name }) => name);

beforeEach(() => {
  // `__phone.contacts` exists once the module is used.
  void MavuContactsModule.deviceRegionCode;
  globalThis.__phone.permissions.set("contacts", "granted");
  globalThis.__phone.contacts.reset();
});

it("names callers at once when they were known, until the contacts tell otherwise", async () => {
  const first = open(MAYA, ADAM);
  await waitFor(() => expect(names(first)).toEqual(["Maya Torres", "Adam Whitfield"]));
  first.unmount();

  const again = open(MAYA);
  expect(names(again)).toContain("Maya Torres");
  await waitFor(() => expect(names(again)).toEqual(["Maya Torres"]));
  // Adam stands in no list any more.
  const { callers } = JSON.parse(localStorage.getItem("mavu.stores\\mavu.store.known-callers") ?? "{}").state;
  expect(Object.keys(callers)).toEqual([MAYA]);

  again.rerender({ isAllowed: false });
  expect(names(again)).toEqual([]);
  expect(names(open())).toEqual([]);
});
