import { t } from "@lingui/core/macro";
import { createContext, type ReactNode, use, useEffect, useState } from "react";
import type { AvatarEntity } from "#/src/design-system/entity-avatar";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { formatForDisplay } from "#/src/foundation/phone-numbers/phone-number";
import { ParticipantState, SipCallStatus } from "#/src/platform/rtc/contract";
import { getCountryCode } from "../engine/cached-user";
import { isEmergencyOrigin } from "../engine/emergency-number";
import {
  buildCallErrorRetryContext,
  type CallErrorPresentationKey,
  getCallErrorPresentationKey,
} from "../engine/error-presentation";
import { buildParticipant } from "../engine/participants";
import { startCall } from "../engine/start-call";
import { callActions, useCallStore } from "../engine/store";
import type { CallErrorReason, CallErrorScreenState } from "../engine/types";

/** From this many failures in a row on, the support is offered as well. */
const ATTEMPTS_BEFORE_SUPPORT = 3;

interface CallErrorPresentation {
  title: string;
  showContactSupport: boolean;
}

export function getCallErrorPresentation(reason: CallErrorReason, attempts = 1): CallErrorPresentation {
  const showContactSupport =
    getCallErrorPresentationKey(reason) === "connection_failed_support" &&
    attempts >= ATTEMPTS_BEFORE_SUPPORT;
  const titles: Record<CallErrorPresentationKey, string> = {
    connection_failed: t`Call Failed: Bad Connection`,
    call_failed: t`Call Failed: Invalid Number`,
    no_answer: t`No Answer`,
    connection_failed_support: showContactSupport ? t`Connection Failed` : t`Connection Failed. Try again`,
  };
  return { title: titles[getCallErrorPresentationKey(reason)], showContactSupport };
}

function buildFallbackEntity(number: string) {
  return {
    id: number,
    firstName: "",
    lastName: "",
    initials: "",
    displayName: formatForDisplay(number, getCountryCode()),
    phoneNumbers: [number],
    hasImage: false,
  };
}

async function resolveCallErrorEntity(number: string): Promise<AvatarEntity> {
  const { contact, serviceProvider } = await buildParticipant(
    {
      identity: `sip_${number}`,
      phoneNumber: number,
      state: ParticipantState.Active,
      sipCallStatus: SipCallStatus.Dialing,
    },
    getCountryCode(),
  );
  return contact ?? serviceProvider ?? buildFallbackEntity(number);
}

/** The person called, shown by their number until the name is found. */
function useParticipantEntity(number: string): AvatarEntity {
  const [resolved, setResolved] = useState<{ number: string; entity: AvatarEntity }>();
  useEffect(() => {
    let isCurrent = true;
    resolveCallErrorEntity(number)
      .catch(() => buildFallbackEntity(number))
      .then((entity) => {
        if (isCurrent) setResolved({ number, entity });
      });
    return () => {
      isCurrent = false;
    };
  }, [number]);
  return resolved?.number === number ? resolved.entity : buildFallbackEntity(number);
}

/** The error's screen stays until the call's own screen is there: otherwise the app below would flash up. */
export async function callAgain(state: CallErrorScreenState): Promise<void> {
  const { callKind, otherSideNumber, originScreen, draft } = state;
  const callErrorRetry = buildCallErrorRetryContext(state);
  // For a 911 call, the user has confirmed the address already.
  const origin = originScreen && isEmergencyOrigin(originScreen) ? originScreen : "call-error";
  // An ended call from which this one was started is still below this screen: the new call replaces it.
  const { activeCallId: replaceActiveEndedCallId } = useCallStore.getState();
  const options = { callErrorRetry, draft, replaceActiveEndedCallId };
  if (otherSideNumber) await startCall(callKind, otherSideNumber, origin, options);
  if (useCallStore.getState().callErrorScreenState === state) callActions.clearCallErrorScreenState();
}

/** Also cancels a further attempt that has just been started from this screen. */
export function dismissFailedCall(): void {
  callActions.advanceCallAttemptId();
  callActions.clearCallErrorScreenState();
}

interface CallErrorContextValue {
  isCallingAgain: boolean;
  handleCallAgainPress: () => void;
  handleContactSupportPress: () => void;
  handleDismissPress: () => void;
  participantEntity: AvatarEntity;
  presentation: CallErrorPresentation;
}

const CallErrorContext = createContext<CallErrorContextValue | null>(null);

export function useCallErrorContext(): CallErrorContextValue {
  const value = use(CallErrorContext);
  if (!value) throw new Error("useCallErrorContext must be used inside CallErrorContext.Provider");
  return value;
}

export function CallErrorProvider({ state, children }: { state: CallErrorScreenState; children: ReactNode }) {
  const participantEntity = useParticipantEntity(state.otherSideNumber);
  const [isCallingAgain, setCallingAgain] = useState(false);
  const value: CallErrorContextValue = {
    isCallingAgain,
    async handleCallAgainPress() {
      setCallingAgain(true);
      await callAgain(state);
      setCallingAgain(false);
    },
    handleContactSupportPress: () => openSupportNewMessage(t`I need help with a failed call.`),
    handleDismissPress: dismissFailedCall,
    participantEntity,
    presentation: getCallErrorPresentation(state.reason, state.genericTechnicalFailureAttempts),
  };
  return <CallErrorContext value={value}>{children}</CallErrorContext>;
}
