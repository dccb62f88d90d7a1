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

/** Whoever calls for help may have to press again. */
const NUMBERS_KEPT_AFTER_CALL = ["911", "933"];
/** For this long the field's selection events are answers to the app's own changes. */
const SELECTION_EVENT_SUPPRESSION_MS = 150;
/** Whoever wants the last number waits no longer for a history that is just being fetched. */
const HISTORY_MS = 2000;

/**
 * The dialled number and everything that happens to it. `onRefuse` hears of each change that the number has no room
 * for: it is then left as it was, never cut.
 */
export function useDialerController(onRefuse: () => void) {
  const [state, setState] = useState(emptyDialerState);
  // Two keys may arrive before the screen is drawn again: each works on what the one before left.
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
  /** The field may show a text or a caret of its own by now; a new selection puts the state's back. */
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
  // From here on the call's own screen tells how it is going.
  if (isStarting && hasCall) setStarting(false);

  const placeCall = async (number: string) => {
    setStarting(true);
    await startCall(CallKind.Relay, number, "dialer");
    setStarting(false);
    // What was refused is in no history: from an empty field "Call" would bring back somebody else's number.
    const isRefused = useCallStore.getState().activeCallId === null;
    if (!isRefused && !NUMBERS_KEPT_AFTER_CALL.includes(number)) change(() => emptyDialerState);
  };

  /** The last number of the call history comes back; what was kept of the history may lack the latest call. */
  const recallNumber = async () => {
    const isComing = history.isFetching && !isOffline;
    const fetched = isComing ? history.refetch({ cancelRefetch: false }) : Promise.resolve(history);
    const { data } = await withTimeout(fetched, HISTORY_MS, "no history in time").catch(() => history);
    const number = data?.[0]?.phone_number;
    if (!number || latest.current.rawValue) return;
    recalledAt.current = performance.now();
    change(replaceWith(number));
  };
  /** Without a number a first press brings one back, and a second one calls it. */
  const call = () => {
    // This press was still meant for the empty field.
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
