// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { MavuContactsModule } from "#/src/platform/contacts";
import { usePermissionsStore } from "#/src/services/permissions";
import { useDialerSuggestion } from "./suggestions/use-dialer-suggestion";
import { useMatchedDialerContact } from "./use-matched-dialer-contact";

beforeEach(() => {
  vi.useFakeTimers();
  const { statuses } = usePermissionsStore.getState();
  usePermissionsStore.setState({ statuses: { ...statuses, contacts: "granted" } });
});
afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it("never names a contact found for an earlier number", async () => {
  const answers = new Map<string, (match: { id: string; displayName: string; phoneNumbers: [] }) => void>();
  vi.spyOn(MavuContactsModule, "lookupByPhone").mockImplementation(
    (number) => new Promise((resolve) => answers.set(number, resolve)),
  );
  vi.spyOn(MavuContactsModule, "getContactDetail").mockResolvedValue(null);
  const { result, rerender } = renderHook((number) => useMatchedDialerContact(number), {
    initialProps: "911",
  });
  rerender("9115");
  await act(async () => answers.get("911")?.({ id: "1", displayName: "Old", phoneNumbers: [] }));
  expect(result.current).toMatchObject({ isResolvingMatchedContact: true });
  expect(result.current.matchedContact).toBeUndefined();
  await act(async () => answers.get("9115")?.({ id: "2", displayName: "New", phoneNumbers: [] }));
  expect(result.current.matchedContact?.displayName).toBe("New");
});

it("searches contacts once for a burst of keys, and not for a calling code, a service code or without leave", async () => {
  const suggestion = {
    contact: { id: "1", displayName: "Mom" },
    phoneNumber: "(917) 555-0112",
    formattedNumber: "(917) 555-0112",
  };
  const search = vi.spyOn(MavuContactsModule, "getDialerContactSuggestions").mockResolvedValue([suggestion]);
  const { result, rerender } = renderHook((number) => useDialerSuggestion(number, "US").suggestion, {
    initialProps: "9",
  });
  const type = async (number: string) => {
    rerender(number);
    await act(() => vi.advanceTimersByTimeAsync(100));
  };
  for (const number of ["91", "917", "9175"]) await type(number);
  expect(search).not.toHaveBeenCalled();
  await act(() => vi.advanceTimersByTimeAsync(20));
  expect(search).toHaveBeenCalledExactlyOnceWith("9175", "US", 1);
  expect(result.current).toBe(suggestion);

  for (const number of ["+15", "*67917"]) {
    await type(number);
    await type(number);
    expect(result.current).toBeUndefined();
  }
  const { statuses } = usePermissionsStore.getState();
  act(() => usePermissionsStore.setState({ statuses: { ...statuses, contacts: "denied" } }));
  await type("917");
  await type("917");
  expect(search).toHaveBeenCalledOnce();
});
