// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal, type TestAnswers } from "#/src/api/testing";
import type { LookupPosition } from "#/src/features/address/lookup/options";
import type { AddressCandidate } from "#/src/features/address/lookup/types";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { useE911EmergencyLocationController } from "./use-e911-emergency-location-controller";

/**
 * The mock factories below are hoisted above the imports, so what they use must be hoisted as
 * well; an ordinary constant wouldn't be initialized yet.
 */
const phone = vi.hoisted(() => ({
  back: vi.fn(),
  startCall: vi.fn(async () => {}),
  location: {
    requestPermission: vi.fn(async () => "granted"),
    getCurrentLocation: vi.fn<() => Promise<LookupPosition | null>>(async () => ({
      latitude: 1,
      longitude: 2,
    })),
    openSettings: vi.fn(),
  },
  fetchAddressFromCoordinates: vi.fn<() => Promise<AddressCandidate | null>>(),
}));

vi.mock("expo-router", () => ({
  router: {},
  useRouter: () => ({ back: phone.back }),
  // The parameter comes as a list here. The first test expects a call to "911", so the first entry
  // counts and "933" is ignored.
  useLocalSearchParams: () => ({ dialedNumber: ["911", "933"] }),
}));
vi.mock("#/src/features/calls", () => ({
  CallKind: { Relay: "relay" },
  EmergencyOrigin: { EmergencyLocation: "emergency-location-drawer" },
  announceEmergencyCall: () => () => {},
  startCall: phone.startCall,
}));
vi.mock("#/src/features/address/debug-location", () => ({ useLookupLocation: () => phone.location }));
vi.mock("#/src/features/address/places/client", () => ({
  placesProvider: {},
  fetchAddressFromCoordinates: phone.fetchAddressFromCoordinates,
}));

/**
 * The three addresses have different coordinates, so a report shows which of them it was sent for.
 */
const REGISTERED = { formatted_address: "Home", latitude: 5, longitude: 6 };
const HERE: AddressCandidate = { formatted: "Here", latitude: 1.5, longitude: 2.5 };
const TYPED: AddressCandidate = { formatted: "Typed", latitude: 3.5, longitude: 4.5 };

/**
 * Renders the controller without a request, so the dialed number comes from the route, and returns
 * once the registered address is displayed. The answers passed in are added to the user's route or
 * replace it.
 */
async function open(answers: TestAnswers = {}) {
  const user = { country_code: "US", address: REGISTERED };
  const { wrapper: Backend, lines, sent } = createTestBackend({ "GET /users/me": user, ...answers });
  const { result, unmount } = renderHook(useE911EmergencyLocationController, {
    wrapper: ({ children }) => (
      <I18nProvider i18n={i18n}>
        <Backend>{children}</Backend>
      </I18nProvider>
    ),
  });
  await waitFor(() => expect(result.current.state.displayedAddress).toEqual(REGISTERED));
  // A function, not a list, so that each test reads the reports sent up to that moment.
  const reports = () => sent.filter(({ line }) => line === "PATCH /users/location").map(({ body }) => body);
  return { result, unmount, lines, reports };
}

beforeEach(() => {
  // The last table replaces this answer for good, and clearing mocks removes their calls but not
  // their behavior, so it is set anew before each test.
  phone.fetchAddressFromCoordinates.mockResolvedValue(HERE);
  // As for a new user, no place has been reported yet.
  for (const { reset } of getSignOutResets()) reset();
});
afterEach(() => {
  cleanup();
  // Tests that switch to fake timers leave them on, even when they fail, so the real ones are
  // restored here.
  vi.useRealTimers();
  vi.clearAllMocks();
});

it("calls at once with the registered address, and only once", async () => {
  const { result, reports } = await open();
  // Both presses happen before the first has settled. The registered address needs no report,
  // since no other place was reported before.
  await act(() =>
    Promise.all([result.current.actions.confirmAndCall(), result.current.actions.confirmAndCall()]),
  );
  expect(phone.startCall).toHaveBeenCalledExactlyOnceWith("relay", "911", "emergency-location-drawer");
  expect(phone.back).toHaveBeenCalledOnce();
  expect(reports()).toEqual([]);
});

it.each([
  ["reports the place of another address first", {}],
  ["calls although the report fails", refusal(400)],
])("%s", async (_what, answer) => {
  // A 400 counts as a refusal, which isn't repeated, so exactly one report is expected in both
  // rows.
  const { result, reports } = await open({ "PATCH /users/location": () => answer });
  await act(() => result.current.actions.useCurrentLocation());
  expect(result.current.state.displayedAddress).toEqual(HERE);
  await act(() => result.current.actions.confirmAndCall());
  expect(reports()).toEqual([{ latitude: 1.5, longitude: 2.5 }]);
  expect(phone.startCall).toHaveBeenCalledOnce();
});

it.each([
  ["calls after five seconds without an answer", false],
  ["calls nobody once the sheet has been put away", true],
])("%s", async (_what, isPutAway) => {
  // This promise never settles, so only the time limit or the unmount can end the wait.
  const { result, unmount } = await open({ "PATCH /users/location": () => new Promise(() => {}) });
  act(() => result.current.actions.saveEditedAddress(TYPED));
  // Switched on only after opening, because that step waits in real time for the address to load.
  vi.useFakeTimers();
  // Not awaited yet: it can't settle before the clock is moved below.
  const called = result.current.actions.confirmAndCall();
  // The two steps enclose the limit of five seconds: nothing may happen by 4.9, and the call must
  // have started by 5.1 unless the sheet was unmounted in between.
  await act(() => vi.advanceTimersByTimeAsync(4_900));
  expect(phone.startCall).not.toHaveBeenCalled();
  if (isPutAway) unmount();
  await act(() => vi.advanceTimersByTimeAsync(200));
  await called;
  expect(phone.startCall).toHaveBeenCalledTimes(isPutAway ? 0 : 1);
});

it("waits for no answer once its user has gone to another app, where no time passes", async () => {
  const { result } = await open({ "PATCH /users/location": () => new Promise(() => {}) });
  act(() => result.current.actions.saveEditedAddress(TYPED));
  vi.useFakeTimers();
  const called = result.current.actions.confirmAndCall();
  // The fake clock isn't moved here, so it is the change to the background that ends the wait, not
  // the time limit.
  await act(async () => __phone.appState.set("background"));
  await called;
  expect(phone.startCall).toHaveBeenCalledOnce();
  // This state lives outside the rendered hook, so unmounting wouldn't put it back for later
  // tests.
  __phone.appState.set("active");
});

it("tells of the registered place, too, once another one was told of", async () => {
  const away = await open({ "PATCH /users/location": {} });
  act(() => away.result.current.actions.saveEditedAddress(TYPED));
  await act(() => away.result.current.actions.confirmAndCall());
  // The last reported place outlives each hook. The first round finds the typed place (3.5, 4.5)
  // stored and reports 5, 6; the second finds 5, 6 already stored and sends nothing.
  for (const expected of [[{ latitude: 5, longitude: 6 }], []]) {
    const home = await open({ "PATCH /users/location": {} });
    await act(() => home.result.current.actions.confirmAndCall());
    expect(home.reports()).toEqual(expected);
  }
});

it("goes on telling of a place that didn't arrive, while the call is made", async () => {
  // A 503 isn't a refusal, so the report is repeated. The first attempt fails and lets the call
  // start, the second fails after a pause of 3 seconds, and the third arrives after another.
  const answers = [refusal(503), refusal(503), {}];
  const { result, reports } = await open({ "PATCH /users/location": () => answers.shift() });
  act(() => result.current.actions.saveEditedAddress(TYPED));
  vi.useFakeTimers();
  await act(() => result.current.actions.confirmAndCall());
  expect(phone.startCall).toHaveBeenCalledOnce();
  // A minute has room for some twenty pauses, so a count of three also shows that repeating stops
  // on success.
  await act(() => vi.advanceTimersByTimeAsync(60_000));
  expect(reports()).toHaveLength(3);
});

it("calls at once although the phone still looks for itself", async () => {
  const { result } = await open();
  phone.fetchAddressFromCoordinates.mockReturnValueOnce(new Promise(() => {}));
  // The promise is dropped, because waiting for it would block the test: the lookup never answers.
  act(() => void result.current.actions.useCurrentLocation());
  await act(() => result.current.actions.confirmAndCall());
  expect(phone.startCall).toHaveBeenCalledOnce();
});

it.each([
  ["an address taken since", TYPED, TYPED],
  ["the return to the address on file", null, REGISTERED],
])("lets no late position replace %s", async (_what, taken, expected) => {
  const { result } = await open();
  // Keeps the resolver, so the test decides when the position's address arrives, which is after
  // another choice was made.
  let answer!: (address: AddressCandidate) => void;
  phone.fetchAddressFromCoordinates.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  let search!: Promise<void>;
  act(() => {
    search = result.current.actions.useCurrentLocation();
  });
  expect(result.current.state.isRequestingLocation).toBe(true);
  // Null stands for the return to the address on file, as the second row expects the registered
  // address again.
  act(() => result.current.actions.saveEditedAddress(taken));
  // Taking an address ends the search for the user at once, before the late answer is there.
  expect(result.current.state.isRequestingLocation).toBe(false);
  // Waits for the search to finish after its answer, so a wrong replacement would have happened
  // before the check.
  await act(async () => {
    answer(HERE);
    await search;
  });
  expect(result.current.state.displayedAddress).toEqual(expected);
});

// Each row gives the permission status, what the address lookup yields, and the state it leads to.
// "limited" goes on to the lookup as "granted" does, since its message is about a missing address.
// In the last row a plain error with a set name is enough to get the message about the country.
it.each([
  ["blocked", HERE, { locationPermissionHelpVisible: true, currentLocationError: null }],
  ["denied", HERE, { currentLocationError: expect.stringMatching(/denied/) }],
  ["limited", null, { currentLocationError: expect.stringMatching(/^Couldn't find an address/) }],
  ["granted", new Error("down"), { currentLocationError: expect.stringMatching(/^Couldn't use/) }],
  [
    "granted",
    Object.assign(new Error(), { name: "AddressOutsideSelectedCountryError" }),
    { currentLocationError: "That address is outside US. Enter an address in US to continue." },
  ],
])("keeps the address when the location is %s and leads to %s", async (status, found, expected) => {
  const { result } = await open();
  phone.location.requestPermission.mockResolvedValueOnce(status);
  // Null is resolved, not rejected: it means a position without an address, which has a message of
  // its own.
  if (found instanceof Error) phone.fetchAddressFromCoordinates.mockRejectedValue(found);
  else phone.fetchAddressFromCoordinates.mockResolvedValue(found);
  await act(() => result.current.actions.useCurrentLocation());
  // Compares only the fields named here, so each row checks just what matters to it, while all
  // rows require the registered address and a finished search.
  expect(result.current.state).toMatchObject({
    ...expected,
    displayedAddress: REGISTERED,
    isRequestingLocation: false,
  });
});
