// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { MavuContactsModule, type RankedContact } from "#/src/platform/contacts";
import { shownContactsActions, useShownContactsStore } from "../shown-contacts-store";
import { pickSelection } from "./selection";
import { useSuggestedContacts } from "./use-suggested-contacts";

vi.stubGlobal("requestIdleCallback", (task: () => void) => setTimeout(task));
vi.stubGlobal("cancelIdleCallback", clearTimeout);

const contact = (id: string, score: number) =>
  ({ id, score, displayName: id, phoneNumbers: [`+1${id}`] }) as RankedContact;

const setCounts = (shownCounts: Record<string, number>) => useShownContactsStore.setState({ shownCounts });
const getCounts = () => useShownContactsStore.getState().shownCounts;

beforeEach(() => useShownContactsStore.setState(useShownContactsStore.getInitialState(), true));

it.each<[string, number, [string, number][], Record<string, number>, string]>([
  [
    "the least offered of the close ones, then others",
    3,
    [
      ["A", 9],
      ["B", 7],
      ["C", 3],
      ["D", 0],
    ],
    { A: 2 },
    "BAC",
  ],
  [
    "weak ones again when too few are fresh",
    3,
    [
      ["D", 0],
      ["E", 0],
      ["F", 0],
    ],
    { D: 3, E: 1, F: 4 },
    "DEF",
  ],
  [
    "a fresh weak one before a worn one",
    2,
    [
      ["A", 2],
      ["D", 0],
      ["E", 0],
    ],
    { D: 3 },
    "AE",
  ],
  [
    "equals in the phone's order",
    2,
    [
      ["A", 6],
      ["B", 6],
      ["C", 8],
    ],
    {},
    "CA",
  ],
  [
    "nobody when nobody is wanted",
    0,
    [
      ["A", 6],
      ["D", 0],
    ],
    {},
    "",
  ],
])("offers %s", (_what, count, ranked, counts, expected) => {
  setCounts(counts);
  const picked = pickSelection(
    ranked.map(([id, score]) => contact(id, score)),
    count,
  );
  expect(picked.map(({ id }) => id).join("")).toBe(expected);
});

it("counts an offer once a visit without changing it, and again after a refresh", async () => {
  const getRanked = vi
    .spyOn(MavuContactsModule, "getRankedContacts")
    .mockResolvedValue([contact("A", 9), contact("B", 9), contact("C", 9)]);
  const { wrapper } = createTestBackend({ "GET /users/me": { first_name: "Ann" } });
  const { result, rerender } = renderHook(({ count, enabled }) => useSuggestedContacts(count, enabled), {
    wrapper,
    initialProps: { count: 2, enabled: false },
  });
  const offered = () => result.current.contacts.map(({ id }) => id).join("");
  expect(result.current).toEqual({ contacts: [], isLoading: false });

  rerender({ count: 2, enabled: true });
  await waitFor(() => expect(getCounts()).toEqual({ A: 1, B: 1 }));
  rerender({ count: 2, enabled: true });
  expect([offered(), result.current.isLoading, getCounts()]).toEqual(["AB", false, { A: 1, B: 1 }]);

  getRanked.mockRejectedValueOnce(new Error("The address book is busy"));
  act(() => shownContactsActions.requestRefresh());
  expect(result.current.isLoading).toBe(true);
  await waitFor(() => expect(getCounts()).toEqual({ A: 1, B: 1 }));
  expect(offered()).toBe("AB");

  act(() => shownContactsActions.resetContact("B"));
  expect(getCounts()).toEqual({ A: 1 });
});
