// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal } from "#/src/api/testing";
import { getToasts } from "#/src/design-system/toast/store";
import { startCall } from "#/src/features/calls";
import { configureDebugger, debugActions } from "#/src/foundation/debug";
import { getDemoCallNumber } from "#/src/foundation/environment";
import { usePermissionsStore } from "#/src/services/permissions";
import { countFittingSuggestions } from "./footer-fit";
import { useShownContactsStore } from "./shown-contacts-store";
import { useRecentsController } from "./use-recents-controller";

const router = vi.hoisted(() => ({ navigate: vi.fn() }));
vi.mock("expo-router", () => ({
  useRouter: () => router,
  useSegments: () => ["(app)", "(tabs)", "recents"],
}));
vi.mock("#/src/features/calls", () => ({
  CallKind: { Relay: "relay", Demo: "demo" },
  startCall: vi.fn(async () => {}),
}));
vi.mock("#/src/features/contacts", async () => ({
  ...(await import("#/src/features/contacts/service-provider-directory")),
  ...(await import("#/src/features/contacts/use-details-navigator")),
}));
vi.stubGlobal("requestIdleCallback", () => 0);
vi.stubGlobal("cancelIdleCallback", () => {});

const history = (count: number) =>
  Array.from({ length: count }, (_, index) => ({
    phone_number: `+1212555010${index}`,
    calls: [
      { call_sid: `${index}`, spam: index === 1, missed_call: index === 2, start_time: "" },
      { call_sid: `${index}-older`, spam: false, start_time: "" },
    ],
  }));

const setContacts = (contacts: "granted" | "limited" | "denied" | "blocked") =>
  usePermissionsStore.setState(({ statuses }) => ({ statuses: { ...statuses, contacts } }));

async function open(calls: number | (() => unknown), deletion: () => unknown = () => ({})) {
  const { wrapper: Backend, sent } = createTestBackend({
    "GET /calls/recent": typeof calls === "number" ? history(calls) : calls,
    "DELETE /calls/bulk": deletion,
    "GET /users/me": {},
    "GET /content/service-providers": { service_providers: [] },
  });
  const { result } = renderHook(() => useRecentsController(), {
    wrapper: ({ children }) => (
      <I18nProvider i18n={i18n}>
        <Backend>{children}</Backend>
      </I18nProvider>
    ),
  });
  expect(result.current.screenState).toBe("loading");
  await waitFor(() => expect(result.current.screenState).not.toBe("loading"));
  return {
    recents: result,
    ids: () => result.current.allRecents.map(({ id }) => id).join(),
    deletions: () => sent.filter(({ line }) => line.startsWith("DELETE")).map(({ body }) => body),
  };
}

beforeEach(() => {
  vi.clearAllMocks();
  setContacts("granted");
});
afterEach(cleanup);

it.each([
  [0, "granted", "empty-with-permission", false, false],
  [0, "blocked", "empty-no-permission", false, false],
  [3, "limited", "few-calls", false, true],
  [3, "denied", "few-calls", false, true],
  [4, "granted", "full-list", false, false],
  [4, "denied", "full-list", true, false],
] as const)("with %d rows and contacts %s it is %s", async (count, contacts, state, snackbar, footer) => {
  setContacts(contacts);
  const { recents } = await open(count);
  expect(recents.current).toMatchObject({
    screenState: state,
    showContactsSnackbar: snackbar,
    showFewCallsFooter: footer,
  });
});

it.each([
  [1, 800, 3],
  [3, 753, 3],
  [3, 752, 2],
  [3, 703, 0],
])("has room below %d rows in a window %d high for %d suggestions", (rowCount, windowHeight, expected) => {
  const insets = { topInset: 0, bottomInset: 0, reservedBottomInset: 0 };
  expect(countFittingSuggestions({ rowCount, windowHeight, ...insets })).toBe(expected);
});

it("takes a history that couldn't be loaded for no empty one, and loads it again", async () => {
  let answer: unknown = refusal(500);
  const { recents } = await open(() => answer);
  expect(recents.current.screenState).toBe("unavailable");
  answer = history(4);
  act(() => recents.current.retry());
  await waitFor(() => expect(recents.current.screenState).toBe("full-list"));
});

it("edits from all calls, and deletes every call of the chosen rows", async () => {
  const { recents, ids, deletions } = await open(5);
  act(() => recents.current.setFilter("missed"));
  expect(recents.current.rows.map(({ id }) => id)).toEqual(["2"]);
  act(() => {
    recents.current.toggleEditing();
    recents.current.toggleEditing();
    recents.current.toggleEditing();
  });
  expect(recents.current).toMatchObject({ isEditing: true, filter: "all", selectedIds: [] });

  act(() => recents.current.setSelectedIds(["1", "3"]));
  act(() => recents.current.deleteByIds(["1", "3", "gone"]));
  expect(ids()).toBe("0,2,4");
  expect(recents.current).toMatchObject({ isEditing: true, selectedIds: [], screenState: "few-calls" });
  act(() => recents.current.deleteByIds(["gone"]));
  await waitFor(() => expect(deletions()).toEqual([{ call_sids: ["1", "1-older", "3", "3-older"] }]));

  act(() => recents.current.clearAll());
  expect(recents.current).toMatchObject({ isEditing: false, screenState: "empty-with-permission" });
  await waitFor(() => expect(deletions()).toHaveLength(2));
  expect(deletions()[1]).toBeUndefined();
});

it("brings back what could not be deleted, and says so", async () => {
  const answers = [refusal(400), {}];
  const { recents, ids, deletions } = await open(5, () => answers.shift());
  act(() => {
    recents.current.deleteByIds(["0"]);
    recents.current.deleteByIds(["4"]);
  });
  expect(ids()).toBe("1,2,3");
  await waitFor(() => expect(ids()).toBe("0,1,2,3"));
  expect(deletions()).toHaveLength(2);
  expect(getToasts()).toMatchObject([{ type: "error" }]);
});

it("calls back, opens details, and calls whom it suggested", async () => {
  const { recents } = await open(2);
  useShownContactsStore.setState({ shownCounts: { ann: 2 } });
  recents.current.handleCallPress("1");
  recents.current.handleCallPress("gone");
  recents.current.onTryDemoCall();
  recents.current.onCallContact("+12125550199", "ann");
  expect(vi.mocked(startCall).mock.calls).toEqual([
    ["relay", "+12125550101", "recents"],
    ["demo", getDemoCallNumber(), "recents"],
    ["relay", "+12125550199", "recents"],
  ]);
  expect(useShownContactsStore.getState().shownCounts).toEqual({});

  recents.current.handleRowPress("1");
  expect(router.navigate).toHaveBeenCalledExactlyOnceWith({
    pathname: "/(app)/(tabs)/recents/(details)/contact/[phoneNumber]",
    params: { phoneNumber: "+12125550101" },
  });
});

it("shows as many rows as a developer asks for", async () => {
  configureDebugger(true);
  const { recents, ids } = await open(2);
  act(() => debugActions.setOverride("recents", "mockCount", 4));
  expect(ids()).toBe("0,1,mock-0,mock-1");
  expect(recents.current.allRecents[3]).toMatchObject({ phoneNumber: "+15550100001", direction: "incoming" });
  act(() => debugActions.setOverride("recents", "mockCount", 0));
  expect(recents.current.screenState).toBe("empty-with-permission");
  act(() => debugActions.clearAll());
  configureDebugger(false);
});
