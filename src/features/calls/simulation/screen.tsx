/*
 * Runs the hooks behind the app's call screens without drawing them, and turns the current state
 * into a map from button names to actions. `Screens` has to be mounted first: its effects, and
 * those of `PlaceQuestion`, copy what the hooks return into module variables that `findButtons`
 * uses outside React. Meanwhile `followScreen` listens to three stores and notes when the visible
 * screen last changed, which tells the story whether a user could have reacted yet.
 */
import { useEffect } from "react";
import { create } from "zustand";
import type { UserAddress } from "#/src/api/types";
import { logger } from "#/src/foundation/logger";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { useEmergencyCall } from "../../emergency-call/use-emergency-call";
import { dismissEndedCall } from "../ended/dismiss-call";
import { getNumberToCallBack } from "../ended/failed-call";
import { isEmergency } from "../engine/emergency-call";
import { EmergencyOrigin, isEmergencyOrigin } from "../engine/emergency-number";
import { selectActiveCall, selectFirstHeldCallId } from "../engine/selectors";
import { startCall } from "../engine/start-call";
import { callActions, useCallStore } from "../engine/store";
import { CallKind, CallPreflightBlockerType } from "../engine/types";
import { useCallPersistence } from "../events/transcript-saving";
import { useAddParticipant } from "../more-options/add-participant/use-add-participant";
import { callAgain, dismissFailedCall } from "../overlay/call-error-context";
import { getCallOverlayState } from "../overlay/call-overlay-state";
import { CallPreflightBlockerHost } from "../overlay/call-preflight-blocker-host";
import { useCallActions } from "../screen/controller/use-call-actions";
import { friendOrHelp, HELP, time, world } from "./world";

type Buttons = Record<string, () => unknown>;

const HOME = { formatted_address: "Home", latitude: 5, longitude: 6 } as UserAddress;
const ELSEWHERE = { formatted: "Elsewhere", latitude: 1, longitude: 2 };

/** Which of the app's other screens is open. */
export const useRoute = create(() => ({ pathname: "/" }));

/**
 * Unset until the first effect of `Screens` has run; hanging up, sending and adding participants
 * all go through it.
 */
let actions: ReturnType<typeof useCallActions> & ReturnType<typeof useAddParticipant>;
/**
 * Set only while a `PlaceQuestion` is mounted, which is how `findButtons` knows that an address is
 * being asked for.
 */
let confirmPlace: ReturnType<typeof useEmergencyCall>["confirmAndCall"] | undefined;

/** The question for the 911 address, on a screen of its own or over a running call. */
export function PlaceQuestion(request: { dialedNumber?: string; onConfirmed?(): Promise<void> }) {
  const { confirmAndCall } = useEmergencyCall(request.dialedNumber ?? HELP, logger, request.onConfirmed);
  // Without a dependency list this runs after every render, so the variable holds the newest
  // closure. The cleanup empties it on unmount, and "Confirm and Call" is then no longer offered.
  useEffect(() => {
    confirmPlace = confirmAndCall;
    return () => {
      confirmPlace = undefined;
    };
  });
  return null;
}

/** What the app's screens do, without what they draw. */
export function Screens() {
  const ofCall = useCallActions();
  const ofOptions = useAddParticipant();
  useCallPersistence();
  useEffect(() => {
    actions = { ...ofCall, ...ofOptions };
  });
  return (
    <>
      {useRoute().pathname === "/emergency-location" && <PlaceQuestion />}
      <CallPreflightBlockerHost />
    </>
  );
}

/**
 * A failed call hides whatever the overlay would show.
 */
function getCallScreen() {
  const state = useCallStore.getState();
  return state.callErrorScreenState ? "failed" : getCallOverlayState({ activeCall: selectActiveCall(state) });
}
export const isCallShown = (): boolean => ["connecting", "active"].includes(getCallScreen());

let shown = { name: "", since: 0 };
/** What the user sees, and since when. */
export const getShown = () => shown;

/**
 * Joins what counts as a change of screen into one string, such as "active,c1,,,/" for a call c1
 * with no question and no caller. New messages in a call aren't part of it, so they don't restart
 * the reaction time.
 */
function followScreen(): void {
  const { activeCallId, callPreflightBlockerState: question } = useCallStore.getState();
  const [caller] = useRingerStore.getState().ringing;
  const { pathname } = useRoute.getState();
  const name = [getCallScreen(), activeCallId, question?.type, caller?.callId, pathname].join();
  // The object is replaced only when the name changes, so a second press can compare objects to
  // see whether the screen is still the same.
  if (name !== shown.name) shown = { name, since: time.now };
}
for (const store of [useCallStore, useRingerStore, useRoute]) store.subscribe(followScreen);

/** What can be pressed now. A number from 0 to 1 says whom to call. */
export function findButtons(whom: number): Buttons {
  // What lies on top decides: an alert first, then a question, then a ringing caller, and last the
  // call screen.
  const state = useCallStore.getState();
  const { callPreflightBlockerState: question, callErrorScreenState: failed, activeCallId } = state;
  const call = selectActiveCall(state);
  const callScreen = getCallScreen();
  const [caller] = useRingerStore.getState().ringing;
  if (world.alert) return world.alert;

  // With no question at all this still holds if the address screen is open. If it comes out false
  // or undefined, spreading `confirm` adds no button.
  const isAskingPlace = question?.type !== CallPreflightBlockerType.MicrophonePermission && confirmPlace;
  const confirm = isAskingPlace && {
    "Confirm and Call"() {
      world.wantsHelp = true;
      return confirmPlace?.(whom < 0.3 ? ELSEWHERE : null, HOME);
    },
  };
  const answering = caller && {
    // The question is cleared before answering. A refused answer is swallowed, since the line may
    // be steered to reject it.
    Answer() {
      callActions.clearCallPreflightBlockerState();
      return caller.answer().catch(() => {});
    },
    Decline() {
      // Noted before declining, because `followEnd` looks for the id when the call ends.
      world.letGo.add(caller.callId);
      caller.decline();
    },
  };
  if (question) return { ...confirm, ...answering, Cancel: callActions.clearCallPreflightBlockerState };
  // During an active call the caller's buttons join the others further down; on any other screen
  // they stand alone.
  if (answering && callScreen !== "active") return answering;

  const hangUp = () => {
    // The line may know the call by another id, or by none yet.
    for (const name of [activeCallId, call?.callResult.callId, call?.attemptId])
      if (name) world.letGo.add(name);
    // The ids must be noted by now: the wrapped `MavuRtc.endCall` checks them before it ends a
    // connected call.
    return actions.hangupCall();
  };
  const addParticipant = () => actions.addParticipant({ number: friendOrHelp(whom) });
  switch (callScreen) {
    case "hidden":
      if (useRoute.getState().pathname !== "/")
        return { ...confirm, Cancel: () => useRoute.setState({ pathname: "/" }) };
      return { Call: () => startCall(CallKind.Relay, friendOrHelp(whom), "dialer") };
    case "failed":
      return {
        Dismiss: dismissFailedCall,
        "Call again"() {
          if (!failed) return;
          // From other screens, the 911 address is asked for first.
          if (isEmergencyOrigin(failed.originScreen ?? undefined))
            world.wantsHelp = isEmergency(failed.otherSideNumber);
          return callAgain(failed);
        },
      };
    case "ended":
      return {
        Dismiss: dismissEndedCall,
        "Call back"() {
          const number = call ? getNumberToCallBack(call) : "";
          // Assigned either way, so calling back a friend also drops an earlier wish for help.
          world.wantsHelp = isEmergency(number);
          const options = { replaceActiveEndedCallId: activeCallId };
          return startCall(CallKind.Relay, number, EmergencyOrigin.CallEnded, options);
        },
      };
    case "connecting":
      // `Wait` does nothing, which gives a random press the chance to let the call go on
      // connecting.
      return { "End Call": hangUp, "Add participant": addParticipant, Wait() {} };
    case "active": {
      const held = selectFirstHeldCallId(state);
      const endHeld = () => {
        world.letGo.add(held);
        world.hold.endHeldCall(held ?? undefined);
      };
      // A held call that is also the active one can be swapped but gets no `End`, as `End Call`
      // already covers it. For the digit, a `whom` of 0.37 gives 3.
      return {
        ...answering,
        "End Call": hangUp,
        Send: () => actions.sendMessage(`Message ${time.now}`),
        "A digit": () => actions.sendDtmf(String(Math.floor(10 * whom))),
        "Add participant": addParticipant,
        ...(held && { Swap: () => world.hold.swapCalls(held) }),
        ...(held && held !== activeCallId && { End: endHeld }),
      };
    }
  }
}
