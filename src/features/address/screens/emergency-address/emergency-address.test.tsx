// @vitest-environment jsdom
import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { act, cleanup, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, it, vi } from "vitest";
import { createTestBackend, refusal } from "#/src/api/testing";
import { Alert } from "#/src/design-system/alert";
import { useEmergencyAddressController } from "./use-emergency-address-controller";

/**
 * Complete down to the number and postal code, so that choosing it makes the form ready to submit
 * without further typing.
 */
const ADDRESS = vi.hoisted(() => ({
  formatted: "12 Oak Ave, Chicago, IL 60610, USA",
  streetNumber: "12",
  streetName: "Oak Ave",
  city: "Chicago",
  state: "IL",
  zip: "60610",
  country: "US",
  latitude: 41.9,
  longitude: -87.6,
}));

// Keeps the tests off the network. The mock offers no lookup of details, so the row chosen below
// has to bring its address along.
vi.mock("../../places/client", () => ({ placesProvider: { fetchSuggestions: async () => [] } }));

const ROW = { placeId: "oak", mainText: "12 Oak Ave", secondaryText: "Chicago", address: ADDRESS };

/**
 * The given function answers the PUT request, so each test decides how saving ends. The alert is
 * replaced by one that does nothing; tests read its buttons from the recorded call and press them
 * by hand.
 */
function open(save: () => unknown) {
  const onDismiss = vi.fn(async () => {});
  const { wrapper: Backend } = createTestBackend({ "GET /users/me": {}, "PUT /user/address": save });
  const { result } = renderHook(() => useEmergencyAddressController({ onDismiss }), {
    wrapper: ({ children }) => (
      <I18nProvider i18n={i18n}>
        <Backend>{children}</Backend>
      </I18nProvider>
    ),
  });
  return { result, onDismiss, ask: vi.spyOn(Alert, "alert").mockImplementation(() => {}) };
}
// Restoring the mocks lets each test put a new spy on the alert, with its count of calls starting
// at zero.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

it("closes at once while nothing was changed, and asks before it drops a letter", async () => {
  const { result, onDismiss, ask } = open(() => ({}));
  act(() => result.current.actions.changeApt("4"));
  await act(() => result.current.actions.requestClose());
  expect(onDismiss).not.toHaveBeenCalled();
  // The third argument of the alert is its list of buttons. Finding the button by style keeps the
  // test independent of the wording.
  const discard = ask.mock.calls[0]?.[2]?.find(({ style }) => style === "destructive");
  discard?.onPress?.();
  expect(onDismiss).toHaveBeenCalledOnce();

  // A single space is trimmed away and counts as no change. The editor closes without a second
  // question: the alert stays at one call, while the dismissals go from one to two.
  act(() => result.current.actions.changeApt(" "));
  await act(() => result.current.actions.requestClose());
  expect(ask).toHaveBeenCalledOnce();
  expect(onDismiss).toHaveBeenCalledTimes(2);
});

it("can't be closed while an address is on its way, and closes once it is saved", async () => {
  // Assigned when the request goes out, so it must not be called before the editor is busy.
  let answer!: (body: object) => void;
  const { result, onDismiss, ask } = open(() => new Promise((resolve) => (answer = resolve)));
  await act(() => result.current.actions.selectSuggestion(ROW));
  let saved!: Promise<void>;
  // The promise is kept instead of awaited, since it can't settle before the answer is given
  // further down; awaiting it here would hang.
  act(() => {
    saved = result.current.actions.submitSearchInput();
  });
  await waitFor(() => expect(result.current.state.busy).toBe(true));
  await act(() => result.current.actions.requestClose());
  // Neither a question nor a dismissal: a request to close is ignored while the address is being
  // saved.
  expect([ask.mock.calls.length, onDismiss.mock.calls.length]).toEqual([0, 0]);
  await act(async () => {
    answer({});
    await saved;
  });
  expect(onDismiss).toHaveBeenCalledOnce();
});

it("stays open with all that was typed when the address is refused", async () => {
  const { result, onDismiss } = open(() => refusal(400));
  await act(() => result.current.actions.selectSuggestion(ROW));
  act(() => result.current.actions.changeApt("7C"));
  await act(() => result.current.actions.submitSearchInput());
  // The submit promise resolves although the save was refused. The failure shows up as state, and
  // the typed apartment and chosen street stay for another attempt.
  expect(result.current.state).toMatchObject({
    apt: "7C",
    streetInputValue: ADDRESS.formatted,
    error: "Couldn't update your emergency address. Try another address.",
    busy: false,
  });
  expect(onDismiss).not.toHaveBeenCalled();
});
