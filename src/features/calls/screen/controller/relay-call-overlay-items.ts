import { t } from "@lingui/core/macro";
import { CallState, SipCallStatus } from "#/src/platform/rtc/contract";
import { getCountryCode } from "../../engine/cached-user";
import { findParticipant } from "../../engine/participant-numbers";
import type { CallParticipant } from "../../engine/types";
import {
  NativeRelayCallOverlayAction,
  NativeRelayCallOverlayIcon,
  NativeRelayCallOverlayItemKind,
  type RelayCallOverlayItem,
} from "../contract";
import type { CallWithoutWords } from "./call-without-words";

const { Chip, HeldCallBanner } = NativeRelayCallOverlayItemKind;

const firstWithText = (texts: (string | undefined)[]): string | undefined =>
  texts.map((text) => text?.trim()).find(Boolean);

const HELD_CALL = "held-call:";

/** The held call whose banner was pressed; undefined without an id, and for other notices. */
export const getHeldCallId = (itemId?: string): string | undefined =>
  itemId?.startsWith(HELD_CALL) ? itemId.slice(HELD_CALL.length) : undefined;

function buildHeldCallBanner(
  heldCallId: string,
  held: CallWithoutWords,
  isActive: boolean,
): RelayCallOverlayItem {
  const id = `${HELD_CALL}${heldCallId}`;
  // The call on the screen is on hold itself, as it couldn't be resumed. The title already shows its name.
  if (isActive) {
    return {
      id,
      kind: HeldCallBanner,
      text: t`On hold`,
      actionLabel: t`Resume`,
      action: NativeRelayCallOverlayAction.SwapHeldCall,
    };
  }
  const { participants, otherSideNumber, displayName } = held;
  const [, party] = findParticipant(participants, otherSideNumber, getCountryCode()) ?? [];
  const names = [party?.displayName, party?.formattedNumber, displayName, otherSideNumber];
  const label = firstWithText(names) ?? t`Unknown caller`;
  const emphasizedText = t`on hold`;
  return {
    id,
    kind: HeldCallBanner,
    text: t`${label} is ${emphasizedText}`,
    emphasizedText,
    actionLabel: t`End`,
    action: NativeRelayCallOverlayAction.EndHeldCall,
    secondaryActionLabel: t`Swap`,
    secondaryAction: NativeRelayCallOverlayAction.SwapHeldCall,
  };
}

const isRinging = ({ pending, sipCallStatus }: CallParticipant): boolean =>
  pending || sipCallStatus === SipCallStatus.Dialing || sipCallStatus === SipCallStatus.Ringing;

function buildRingingChip({
  phoneNumber,
  displayName,
  formattedNumber,
}: CallParticipant): RelayCallOverlayItem {
  const label = firstWithText([displayName, formattedNumber]) ?? phoneNumber;
  return {
    id: `participant-ringing:${phoneNumber}`,
    kind: Chip,
    icon: NativeRelayCallOverlayIcon.Phone,
    text: t`Ringing ${label}`,
  };
}

/** The people being added to a connected call. The call's main party isn't one of them. */
function findRingingParticipants({
  state,
  participants,
  otherSideNumber,
}: CallWithoutWords): CallParticipant[] {
  if (state !== CallState.Connected) return [];
  const [, mainParty] = findParticipant(participants, otherSideNumber, getCountryCode()) ?? [];
  return [...participants.values()].filter((party) => party !== mainParty && isRinging(party));
}

/** The notices over the transcript, the most important first. */
export function buildNativeRelayCallOverlayItems({
  activeCallId,
  entry,
  heldCalls = {},
}: {
  activeCallId?: string | null;
  entry: CallWithoutWords;
  heldCalls?: Readonly<Record<string, CallWithoutWords>>;
}): RelayCallOverlayItem[] {
  const items = Object.entries(heldCalls).map(([id, held]) =>
    buildHeldCallBanner(id, held, id === activeCallId),
  );
  if (entry.isReconnecting) {
    items.push({
      id: "reconnecting",
      kind: Chip,
      icon: NativeRelayCallOverlayIcon.Reconnecting,
      text: t`Reconnecting...`,
    });
  }
  if (entry.micDisabled) {
    items.push({
      id: "microphone-disabled",
      kind: Chip,
      icon: NativeRelayCallOverlayIcon.Microphone,
      text: t`Your Microphone is disabled`,
      actionLabel: t`Enable`,
      action: NativeRelayCallOverlayAction.OpenMicrophoneSettings,
    });
  }
  return [...items, ...findRingingParticipants(entry).map(buildRingingChip)];
}
