import { useRef, useState } from "react";
import { withTimeout } from "#/packages/core/with-timeout";
import { useRecentCalls } from "#/src/api/queries/calls";
import { GLANCE_MS } from "#/src/design-system/stray-presses";
import { CallKind, startCall, useCallStore } from "#/src/features/calls";
import { addToExistingContact, createContact, type NumberSource } from "#/src/features/contacts";
import { clampSelection, type TextSelection } from "#/src/foundation/phone-numbers/dialed-number";
import { useIsOffline } from "#/src/platform/network";
import {
  append,
  changeText,
  type DialerEdit,
  type DialerInputState,
  deleteLast,
  displayOf,
  emptyDialerState,
  insert,
  replaceWith,
  select,
} from "./dialer-input";
import { useContactLookups } from "./use-contact-lookups";

const NUMBER_SOURCE: NumberSource = { tag: "dialer", number: "dialed" };

/** These numbers stay in the field after the call: the user may have to call for help again. */
const NUMBERS_KEPT_AFTER_CALL = ["911", "933"];
/** For this long after a change by the app, the field's selection events only repeat that change, and are ignored. */
const SELECTION_EVENT_SUPPRESSION_MS = 150;
/** How long recalling the last number waits for a call history that is being fetched. */
const HISTORY_MS = 2000;

/**
 * The dialled number and everything that changes it. `onRefuse` is called for each change that would make the number
 * too long; the number then stays as it was.
 */
export function useDialerController(onRefuse: () => void) {
  const [state, setState] = useState(emptyDialerState);
  // Two keys may arrive before the next render: the second one has to change the result of the first.
  const latest = useRef(state);
  const ignoreSelectionEventsUntil = useRef(0);
  const lookups = useContactLookups();
  const history = useRecentCalls();
  const isOffline = useIsOffline();
  const recalledAt = useRef(Number.NEGATIVE_INFINITY);

  const set = (next: DialerInputState) => {
    latest.current = next;
    setState(next);
  };
  /** A new selection makes the field show the state's text and cursor again, after an edit that was refused. */
  const restore = () => set({ ...latest.current, selection: { ...latest.current.selection } });
  const update = (edit: DialerEdit): boolean => {
    const next = edit(latest.current);
    if (next) set(next);
    else {
      restore();
      onRefuse();
    }
    return next !== undefined;
  };
  const change = (edit: DialerEdit): boolean => {
    ignoreSelectionEventsUntil.current = Date.now() + SELECTION_EVENT_SUPPRESSION_MS;
    return update(edit);
  };

  const [isStarting, setStarting] = useState(false);
  const hasCall = useCallStore(({ activeCallId }) => activeCallId !== null);
  // From here on the call's own screen shows its progress.
  if (isStarting && hasCall) setStarting(false);

  const placeCall = async (number: string) => {
    setStarting(true);
    await startCall(CallKind.Relay, number, "dialer");
    setStarting(false);
    // A refused call isn't in the history: if the field were emptied, "Call" would bring back another number.
    const isRefused = useCallStore.getState().activeCallId === null;
    if (!isRefused && !NUMBERS_KEPT_AFTER_CALL.includes(number)) change(() => emptyDialerState);
  };

  /** Enters the newest number of the call history. Waits for a running fetch: the cached history may lack that call. */
  const recallNumber = async () => {
    const isComing = history.isFetching && !isOffline;
    const fetched = isComing ? history.refetch({ cancelRefetch: false }) : Promise.resolve(history);
    const { data } = await withTimeout(fetched, HISTORY_MS, "no history in time").catch(() => history);
    const number = data?.[0]?.phone_number;
    if (!number || latest.current.rawValue) return;
    recalledAt.current = performance.now();
    change(replaceWith(number));
  };
  /** With an empty field, the first press brings back the last number, and the second press calls it. */
  const call = () => {
    // The number came back so recently that the user pressed before seeing it.
    if (performance.now() - recalledAt.current < GLANCE_MS) return;
    const { rawValue } = latest.current;
    void (rawValue ? placeCall(rawValue) : recallNumber());
  };
  const createNewContact = () => {
    const { rawValue } = latest.current;
    if (rawValue) void createContact(rawValue, NUMBER_SOURCE, lookups.refresh);
  };
  const addToContact = () => {
    const { rawValue } = latest.current;
    if (rawValue) addToExistingContact(rawValue, NUMBER_SOURCE, lookups.refresh);
  };

  const value = displayOf(state);
  return {
    rawValue: state.rawValue,
    value,
    selection: clampSelection(state.selection, value.length),
    contactLookupRefreshToken: lookups.refreshToken,

    appendKey: (key: string) => change(append(key)),
    deleteLast: (options?: Parameters<typeof deleteLast>[0]) => void change(deleteLast(options)),
    handleChangeText: (text: string) => void change(changeText(text)),
    pasteText: (text: string) => void change(insert(text)),
    /** Answers the new raw value, unless the number was refused. */
    setDialedNumber: (number: string) => (change(replaceWith(number)) ? latest.current.rawValue : undefined),
    setSelection: (selection: TextSelection) => void change(select(selection)),
    restoreSelection: restore,
    handleSelectionChange: (selection: TextSelection) => {
      if (Date.now() >= ignoreSelectionEventsUntil.current) update(select(selection));
    },

    call,
    isStartingCall: isStarting,
    createNewContact,
    addToExistingContact: addToContact,
  };
}
