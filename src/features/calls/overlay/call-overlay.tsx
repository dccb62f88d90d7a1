import { type ReactNode, useEffect, useEffectEvent } from "react";
import Animated, { FadeIn, FadeOut } from "react-native-reanimated";
import { FrontLayer } from "#/src/design-system/front-layer";
import { StrayPresses } from "#/src/design-system/stray-presses";
import { accessibility } from "#/src/platform/accessibility";
import { useCover } from "#/src/platform/cover";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { CallEnded, dismissEndedCall } from "../ended";
import { getLastingCallName } from "../engine/call-ids";
import { selectActiveCall, useActiveCallEntry } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import type { CallStoreState } from "../engine/types";
import { CallRelay } from "../screen/controller/call-relay";
import { CallRelayProvider } from "../screen/controller/call-relay-provider";
import { useActiveCallWithoutWords } from "../screen/controller/call-without-words";
import { CallErrorProvider, dismissFailedCall } from "./call-error-context";
import { CallErrorScreen } from "./call-error-screen";
import { CallOverlayState, getCallOverlayState } from "./call-overlay-state";
import { isFocusLost } from "./lost-focus";
import { RelayCallKeepAwake } from "./relay-call-keep-awake";
import { useStepsAside } from "./steps-aside";

const ENTERING = FadeIn.duration(220);
const FADED_MS = 500;
const EXITING = FadeOut.duration(180);

const selectOverlayState = (state: CallStoreState) =>
  getCallOverlayState({ activeCall: selectActiveCall(state) });

function LiveCall() {
  const activeEntry = useActiveCallWithoutWords();
  if (!activeEntry) return null;
  return (
    <CallRelayProvider activeEntry={activeEntry}>
      <CallRelay />
    </CallRelayProvider>
  );
}

function EndedCall() {
  const activeEntry = useActiveCallEntry();
  return activeEntry && <CallEnded activeEntry={activeEntry} />;
}

function FailedCall() {
  const state = useCallStore(({ callErrorScreenState }) => callErrorScreenState);
  return (
    state && (
      <CallErrorProvider state={state}>
        <CallErrorScreen />
      </CallErrorProvider>
    )
  );
}

const SCREENS: Record<CallOverlayState, ReactNode> = {
  [CallOverlayState.Hidden]: null,
  [CallOverlayState.Connecting]: <LiveCall />,
  [CallOverlayState.Active]: <LiveCall />,
  [CallOverlayState.Ended]: <EndedCall />,
};

/** A key that changes with the screen and with its call. */
function selectShown(state: CallStoreState): string {
  const { activeCallId, callErrorScreenState } = state;
  if (callErrorScreenState) return "failed";
  const call = selectActiveCall(state);
  const isEnded = selectOverlayState(state) === CallOverlayState.Ended;
  return `${isEnded ? "ended" : "live"} ${activeCallId && call && getLastingCallName(activeCallId, call)}`;
}

/**
 * The Back key closes the screen of an ended or failed call. During a call it does nothing, and must not reach the
 * covered screens below. Sheets above the call get the key first.
 */
function BackKey({ isAside }: { isAside: boolean }) {
  const press = useEffectEvent(() => {
    const state = useCallStore.getState();
    if (isAside) return false;
    if (state.callErrorScreenState) dismissFailedCall();
    else if (selectOverlayState(state) === CallOverlayState.Ended) dismissEndedCall();
    return true;
  });
  useEffect(() => {
    const subscription = onHardwareBack(() => press());
    return () => subscription.remove();
  }, []);
  return null;
}

/** Closes a keyboard that the screen below has left open. */
function ClosedKeyboard() {
  useEffect(dismissKeyboard, []);
  return null;
}

/** Covers the whole app with a call, from its first moment until the user has closed the screen of its end. */
export function CallOverlay() {
  const overlayState = useCallStore(selectOverlayState);
  const hasFailed = useCallStore(({ callErrorScreenState }) => callErrorScreenState !== null);
  const shown = useCallStore(selectShown);
  const isLive = overlayState === CallOverlayState.Connecting || overlayState === CallOverlayState.Active;
  const isAside = useStepsAside({
    isAfterCall: hasFailed || overlayState === CallOverlayState.Ended,
    isLive,
  });
  const screen = hasFailed ? <FailedCall /> : SCREENS[overlayState];
  const isCovering = screen !== null && !isAside;
  const cover = useCover(isCovering);
  const isRinging = useRingerStore(({ ringing }) => ringing.length > 0);
  useEffect(() => {
    if (!isCovering || isRinging) return;
    // Windows that close for the call, such as that of its ringing, lose the focus only after they have faded out.
    const timer = setTimeout(() => {
      if (isFocusLost()) accessibility.setFocus(cover.current);
    }, FADED_MS);
    return () => clearTimeout(timer);
  }, [isCovering, isRinging, cover]);
  if (!screen) return null;

  return (
    <Animated.View
      ref={cover}
      entering={ENTERING}
      exiting={EXITING}
      className="absolute inset-0 bg-neutral-strong"
      // Only hidden, so that the screen keeps its state until it comes back.
      style={{ display: isAside ? "none" : "flex" }}
    >
      <BackKey isAside={isAside} />
      <ClosedKeyboard />
      <RelayCallKeepAwake />
      <FrontLayer />
      {screen}
      <StrayPresses key={shown} />
    </Animated.View>
  );
}
