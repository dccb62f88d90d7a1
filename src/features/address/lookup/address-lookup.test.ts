import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createAddressLookupActions } from "./actions";
import { AddressLookup } from "./address-lookup";
import { getDerivedState } from "./derived-state";
import type { AddressLookupMessages, AddressLookupOptions, AddressLookupProvider } from "./options";
import type { AddressCandidate, AddressSuggestion } from "./types";

const COMPLETE: AddressCandidate = {
  formatted: "12 Oak Ave, Chicago, IL 60610, USA",
  streetNumber: "12",
  streetName: "Oak Ave",
  city: "Chicago",
  state: "IL",
  zip: "60610",
  country: "US",
  latitude: 41.9,
  longitude: -87.6,
};
const STREET: AddressCandidate = {
  ...COMPLETE,
  formatted: "Oak Ave, Chicago, IL 60610, USA",
  streetNumber: undefined,
};
const ROW: AddressSuggestion = { placeId: "oak", mainText: "12 Oak Ave", secondaryText: "Chicago, IL, USA" };
const STREET_ROW = { ...ROW, placeId: "street", mainText: "Oak Ave" };

/** Every message is its own name. */
const messages = {
  ...Object.fromEntries(
    [
      "autocompleteFailed",
      "currentLocationApproximate",
      "currentLocationDenied",
      "currentLocationFailed",
      "currentLocationNoAddress",
      "currentLocationUnavailable",
      "manualUnverified",
      "partialAddressHint",
      "placeDetailsFailed",
      "selectionUnverified",
      "streetNumberRequired",
      "streetNumberUnverified",
    ].map((key) => [key, key]),
  ),
  getOutsideSelectedCountryError: (code: string) => `outside ${code}`,
  getSupportMessage: (text?: string) => `help: ${text}`,
} as AddressLookupMessages;

const outside = () => Object.assign(new Error(), { name: "AddressOutsideSelectedCountryError" });

function start(overrides: Partial<AddressLookupOptions> = {}) {
  const provider = {
    fetchSuggestions: vi.fn<AddressLookupProvider["fetchSuggestions"]>(async () => [ROW]),
    fetchAddressFromPlace: vi.fn<AddressLookupProvider["fetchAddressFromPlace"]>(async () => COMPLETE),
    fetchAddressFromQuery: vi.fn<AddressLookupProvider["fetchAddressFromQuery"]>(async () => COMPLETE),
    fetchAddressSuggestionsFromCoordinates: vi.fn<
      AddressLookupProvider["fetchAddressSuggestionsFromCoordinates"]
    >(async () => []),
  };
  const location = {
    requestPermission: vi.fn(async () => "granted"),
    getCurrentLocation: vi.fn<AddressLookupOptions["location"]["getCurrentLocation"]>(async () => ({
      latitude: 1,
      longitude: 2,
      countryCode: "US",
    })),
    openSettings: vi.fn(),
  };
  const options = {
    countryCode: "US",
    initialAddress: null,
    provider,
    location,
    messages,
    logger: { warn: vi.fn() },
    autocompleteConfigured: true,
    submitPending: false,
    submitAddress: vi.fn<AddressLookupOptions["submitAddress"]>(async () => {}),
    getSubmitErrorMessage: () => "not saved",
    onFocusApt: vi.fn(),
    onFocusStreet: vi.fn(),
    onFocusStreetNumber: vi.fn(),
    onDismissInputs: vi.fn(),
    onSupportRequested: vi.fn(),
    ...overrides,
  };
  const lookup = new AddressLookup(options);
  const actions = createAddressLookupActions(lookup);
  return {
    lookup,
    actions,
    provider,
    location,
    options,
    derived: () => getDerivedState(lookup.state, options),
  };
}

/** A promise that the test resolves itself. */
function later<Value>() {
  let answer!: (value: Value) => void;
  const promise = new Promise<Value>((resolve) => {
    answer = resolve;
  });
  return { promise, answer };
}

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe("typing", () => {
  it("asks once for the text that stood still, and drops the answer to an older one", async () => {
    const { lookup, actions, provider } = start();
    const old = later<AddressSuggestion[]>();
    provider.fetchSuggestions.mockReturnValueOnce(old.promise);
    for (const text of ["1", "12", "12 O"]) actions.onChangeQuery(text);
    await vi.advanceTimersByTimeAsync(200);
    expect(provider.fetchSuggestions.mock.calls.map(([text]) => text)).toEqual(["12 O"]);

    actions.onChangeQuery("12 Oa");
    old.answer([STREET_ROW]);
    await vi.advanceTimersByTimeAsync(200);
    expect(lookup.state.suggestionState.suggestions).toEqual([ROW]);
  });

  it("remembers what found nothing, and says when the service failed", async () => {
    const { lookup, actions, provider } = start();
    provider.fetchSuggestions.mockResolvedValueOnce([]).mockRejectedValueOnce(new Error("down"));
    actions.onChangeQuery(" 12 Mai");
    await vi.advanceTimersByTimeAsync(200);
    expect(lookup.state.emptyManualSuggestionsQuery).toBe("12 Mai");
    actions.onChangeQuery("12 Main");
    await vi.advanceTimersByTimeAsync(200);
    expect(lookup.state).toMatchObject({ error: "autocompleteFailed", errorKind: "network" });
  });
});

describe("choosing a row", () => {
  it.each<[string, AddressSuggestion, AddressCandidate | Error | null, object]>([
    ["fetches its address", ROW, COMPLETE, { resolvedAddress: COMPLETE, query: COMPLETE.formatted }],
    [
      "takes the number from the row where the place has none",
      ROW,
      STREET,
      { resolvedAddress: { streetNumber: "12", formatted: "12 Oak Ave, Chicago, IL 60610, US" } },
    ],
    [
      "offers that number where it completes nothing",
      ROW,
      { ...STREET, zip: "" },
      { streetNumber: "12", query: STREET.formatted },
    ],
    ["asks for the number of a street", STREET_ROW, STREET, { resolvedAddress: STREET, streetNumber: "" }],
    [
      "refuses another country",
      ROW,
      { ...COMPLETE, country: "CA" },
      { error: "outside US", errorKind: "outside-country", resolvedAddress: null },
    ],
    ["refuses a place without an address", ROW, null, { error: "selectionUnverified", errorKind: "default" }],
    [
      "says when the service failed",
      ROW,
      new Error("down"),
      { error: "placeDetailsFailed", errorKind: "network" },
    ],
    ["tells a foreign place from a failure", ROW, outside(), { errorKind: "outside-country" }],
  ])("%s", async (_what, row, answer, expected) => {
    const { lookup, actions, provider } = start();
    if (answer instanceof Error) provider.fetchAddressFromPlace.mockRejectedValueOnce(answer);
    else provider.fetchAddressFromPlace.mockResolvedValueOnce(answer);
    await actions.onSelectSuggestion(row);
    expect(lookup.state).toMatchObject({ ...expected, resolvingPlaceDetails: false });
  });

  it("goes by the last row chosen, and marks it meanwhile", async () => {
    const { lookup, actions, provider } = start();
    const first = later<AddressCandidate>();
    provider.fetchAddressFromPlace.mockReturnValueOnce(first.promise).mockResolvedValueOnce(STREET);
    const firstDone = actions.onSelectSuggestion(ROW);
    expect(lookup.store.getState().highlightedPlaceId).toBe("oak");
    const secondDone = actions.onSelectSuggestion(STREET_ROW);
    expect(lookup.store.getState().highlightedPlaceId).toBe("street");
    first.answer(COMPLETE);
    await Promise.all([firstDone, secondDone]);
    expect(lookup.state).toMatchObject({ resolvedAddress: STREET, resolvingPlaceDetails: false });
    expect(lookup.store.getState().highlightedPlaceId).toBeNull();
  });

  it("tries the same row again after a failure, but not once the user has typed", async () => {
    const { actions, provider } = start();
    provider.fetchAddressFromPlace.mockRejectedValueOnce(new Error("down"));
    await actions.onSelectSuggestion(ROW);
    await actions.onRetryNetworkLookup();
    expect(provider.fetchAddressFromPlace).toHaveBeenCalledTimes(2);
    actions.onChangeQuery("12 Oak Ave");
    await actions.onRetryNetworkLookup();
    expect(provider.fetchAddressFromQuery).toHaveBeenCalledWith("12 Oak Ave", "US");
  });
});

describe("the current location", () => {
  const nearby = ["a", "b", "c", "d"].map((placeId) => ({ ...ROW, placeId, address: COMPLETE }));

  it.each<[string, string, object | null, object]>([
    ["shows the way to the settings", "blocked", null, { locationModalVisible: true, error: null }],
    ["says that it may not look", "denied", null, { error: "currentLocationDenied" }],
    ["says that it found no position", "granted", null, { error: "currentLocationUnavailable" }],
    ["says that it knows only the area", "limited", null, { error: "currentLocationApproximate" }],
    [
      "refuses another country",
      "granted",
      { latitude: 1, longitude: 2, countryCode: "gb" },
      { error: "outside US", errorKind: "outside-country" },
    ],
    ["finds no address", "granted", { latitude: 1, longitude: 2 }, { error: "currentLocationNoAddress" }],
  ])("%s", async (_what, status, position, expected) => {
    const { lookup, actions, location } = start();
    location.requestPermission.mockResolvedValue(status);
    location.getCurrentLocation.mockResolvedValue(position as { latitude: number; longitude: number } | null);
    await actions.onUseCurrentLocation();
    expect(lookup.state).toMatchObject({ ...expected, requestingLocation: false });
  });

  it("offers the three nearest addresses in an emptied field", async () => {
    const { lookup, actions, provider } = start();
    actions.onChangeQuery("12 Oak");
    provider.fetchAddressSuggestionsFromCoordinates.mockResolvedValue(nearby);
    await actions.onUseCurrentLocation();
    expect(lookup.state).toMatchObject({
      query: "",
      suggestionState: { mode: "nearby", suggestions: nearby.slice(0, 3) },
    });
  });

  it("says nothing more once the user types, or has left", async () => {
    const { lookup, actions, location } = start();
    const permission = later<string>();
    location.requestPermission.mockReturnValue(permission.promise);
    const searches = [actions.onUseCurrentLocation()];
    actions.onChangeQuery("12 Oak");
    searches.push(actions.onUseCurrentLocation());
    lookup.dispose();
    const before = lookup.state;
    permission.answer("denied");
    await Promise.all(searches);
    expect(lookup.state).toBe(before);
  });
});

describe("Continue", () => {
  it("submits the apartment that was typed with the street, and none of an address before", async () => {
    const { lookup, actions, options, provider } = start();
    provider.fetchAddressFromQuery.mockResolvedValueOnce({ ...COMPLETE, apt: "7C" });
    actions.onChangeQuery("12 Oak Ave Apt 7C Chicago");
    await actions.onContinue();
    expect(lookup.state.apt).toBe("7C");
    actions.onChangeQuery("12 Oak Ave Chicago");
    await actions.onContinue();
    expect(lookup.state.apt).toBe("");
    provider.fetchAddressFromQuery.mockResolvedValueOnce({ ...COMPLETE, apt: "8D" });
    actions.onChangeQuery("12 Oak Ave Apt 8D Chicago");
    await actions.onContinue();
    await actions.onContinue();
    expect(options.submitAddress).toHaveBeenCalledExactlyOnceWith({ ...COMPLETE, apt: "8D" });
  });

  it("shows what typed text led to, and submits it at the next press with the apartment typed since", async () => {
    const { lookup, actions, options } = start();
    actions.onChangeQuery("12 Oak Ave Chicago");
    await actions.onContinue();
    expect(lookup.state).toMatchObject({ query: COMPLETE.formatted, resolvedAddress: COMPLETE });
    expect(options.onFocusApt).toHaveBeenCalled();
    expect(options.submitAddress).not.toHaveBeenCalled();
    actions.onChangeApt("4B");
    await actions.onContinue();
    expect(options.submitAddress).toHaveBeenCalledExactlyOnceWith({ ...COMPLETE, apt: "4B" });
  });

  it.each<[string, AddressCandidate | Error | null, object]>([
    ["no address", null, { submitError: "manualUnverified", submitErrorShowsSupport: true }],
    ["a foreign one", outside(), { submitError: "outside US", submitErrorShowsSupport: false }],
    ["a failure", new Error("down"), { error: "autocompleteFailed", submitError: null }],
    ["a street", STREET, { resolvedAddress: STREET, submitError: null }],
  ])("says so when typed text leads to %s", async (_what, answer, expected) => {
    const { lookup, actions, provider, options } = start();
    if (answer instanceof Error) provider.fetchAddressFromQuery.mockRejectedValueOnce(answer);
    else provider.fetchAddressFromQuery.mockResolvedValueOnce(answer);
    actions.onChangeQuery("12 Oak");
    await actions.onContinue();
    expect(lookup.state).toMatchObject(expected);
    await vi.advanceTimersByTimeAsync(230);
    expect(options.onFocusStreetNumber).toHaveBeenCalledTimes(answer === STREET ? 1 : 0);
  });

  it("does nothing for less than five characters", async () => {
    const { actions, provider } = start();
    actions.onChangeQuery("  12 O ");
    await actions.onContinue();
    expect(provider.fetchAddressFromQuery).not.toHaveBeenCalled();
  });

  it.each<[string, AddressCandidate, AddressCandidate | Error | null, object]>([
    ["the service's spelling", STREET, { ...COMPLETE, streetNumber: "14b" }, { streetNumber: "14b" }],
    ["the user's word against another number", STREET, COMPLETE, { streetNumber: "14 B" }],
    ["the user's word when the service fails", STREET, new Error("down"), { streetNumber: "14 B" }],
  ])("completes a street by %s", async (_what, street, answer, expected) => {
    const { lookup, actions, provider, options } = start({ initialAddress: street });
    if (answer instanceof Error) provider.fetchAddressFromQuery.mockRejectedValueOnce(answer);
    else provider.fetchAddressFromQuery.mockResolvedValueOnce(answer);
    actions.onChangeStreetNumber("14 B");
    await actions.onContinue();
    expect(provider.fetchAddressFromQuery).toHaveBeenCalledWith("14 B Oak Ave, Chicago, IL 60610, US", "US");
    expect(lookup.state).toMatchObject({ resolvedAddress: expected, streetNumber: "" });
    expect(options.submitAddress).not.toHaveBeenCalled();
  });

  it("can't take the user's word for a street without a postal code", async () => {
    const { lookup, actions, provider, derived } = start({ initialAddress: { ...STREET, zip: "" } });
    provider.fetchAddressFromQuery.mockResolvedValueOnce(null);
    actions.onChangeStreetNumber("14");
    await actions.onContinue();
    expect(derived().streetNumberRecoveryError).toBe("streetNumberUnverified");
    expect(lookup.state.resolvedAddress).toMatchObject({ streetNumber: undefined });
  });

  it("forgets a look-up that the user has typed over", async () => {
    const { lookup, actions, provider } = start();
    const answer = later<AddressCandidate>();
    provider.fetchAddressFromQuery.mockReturnValueOnce(answer.promise);
    actions.onChangeQuery("12 Oak");
    const done = actions.onContinue();
    actions.onChangeQuery("14 Elm");
    expect(lookup.state.resolvingManualAddress).toBe(false);
    answer.answer(COMPLETE);
    await done;
    expect(lookup.state).toMatchObject({ query: "14 Elm", resolvedAddress: null });
  });

  it("says when the address was not saved, searches again and may be pressed again", async () => {
    const { lookup, actions, provider, options } = start({ initialAddress: COMPLETE });
    options.submitAddress = vi.fn().mockRejectedValueOnce(new Error("refused")).mockResolvedValue(undefined);
    await actions.onContinue();
    expect(lookup.state).toMatchObject({ submitError: "not saved", submitErrorShowsSupport: true });
    expect(options.onDismissInputs).toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(200);
    expect(provider.fetchSuggestions).toHaveBeenCalled();
    await actions.onContinue();
    expect(options.submitAddress).toHaveBeenCalledTimes(2);
  });

  it("refuses a stored address of another country", async () => {
    const { lookup, actions, options } = start({ initialAddress: { ...COMPLETE, country: "CA" } });
    await actions.onContinue();
    expect(lookup.state).toMatchObject({ submitError: "outside US", resolvedAddress: null });
    expect(options.submitAddress).not.toHaveBeenCalled();
  });
});

it("goes back one thing at a time before it leaves the screen", async () => {
  const { lookup, actions, options } = start({ initialAddress: STREET });
  const leave = vi.fn();
  const back = (hasVisibleSuggestions = false) =>
    actions.onBack({ hasVisibleSuggestions, onFallbackBack: leave });
  lookup.send({ type: "locationModal.visible", visible: true });
  lookup.send({ type: "suggestions.set", suggestionState: { mode: "manual", suggestions: [ROW] } });
  back(true);
  expect(lookup.state).toMatchObject({
    locationModalVisible: false,
    suggestionState: { suggestions: [ROW] },
  });
  back(true);
  expect(lookup.state).toMatchObject({ resolvedAddress: STREET, suggestionState: { suggestions: [] } });
  back();
  expect(lookup.state).toMatchObject({ resolvedAddress: null, query: "" });
  expect(options.onFocusStreet).toHaveBeenCalledOnce();
  expect(leave).not.toHaveBeenCalled();
  back();
  expect(leave).toHaveBeenCalledOnce();
});

it("tells the support which address the user was at", () => {
  const { actions, options } = start({ initialAddress: STREET });
  actions.onChangeStreetNumber("12");
  actions.onContactSupport();
  actions.onClearSelectedStreet();
  actions.onContactSupport();
  expect(options.onSupportRequested).toHaveBeenNthCalledWith(1, "help: 12 Oak Ave, Chicago, IL 60610, US");
  expect(options.onSupportRequested).toHaveBeenNthCalledWith(2, "help: undefined");
});

it("keeps the apartment while the street is searched anew", () => {
  const { lookup, actions, derived } = start({ initialAddress: { ...COMPLETE, apt: "4B" } });
  expect(derived().showApt).toBe(true);
  actions.onChangeQuery("");
  expect([lookup.state.apt, derived().showApt]).toEqual(["4B", true]);
  actions.onStreetInputFocus();
  expect(derived().showApt).toBe(false);
});
