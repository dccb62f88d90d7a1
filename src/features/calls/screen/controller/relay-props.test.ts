import { describe, expect, it } from "vitest";
import { OrderedMap } from "#/packages/core/ordered-map";
import {
  AudioDeviceType,
  CallDirection,
  CallState,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { seedCallEntry } from "../../engine/build-call-entry";
import {
  type CallEntry,
  CallKind,
  type CallParticipant,
  MessageKind,
  type TranscriptMessage,
} from "../../engine/types";
import { buildNativeRelayCallDataProps } from "./relay-call-data-props";
import { selectRelayCallMessages } from "./relay-call-messages";
import { buildNativeRelayCallOverlayItems, getHeldCallId } from "./relay-call-overlay-items";

const ANN = "+12125550123";
const BEN = "+13125550107";

const entryWith = (fields: Partial<CallEntry> = {}): CallEntry =>
  seedCallEntry({ otherSideNumber: ANN, callKind: CallKind.Relay, state: CallState.Connected, ...fields });

const party = (phoneNumber: string, fields: Partial<CallParticipant> = {}): CallParticipant => ({
  identity: `sip_${phoneNumber}`,
  phoneNumber,
  state: ParticipantState.Active,
  sipCallStatus: SipCallStatus.Active,
  contact: null,
  serviceProvider: null,
  displayName: "",
  formattedNumber: "",
  titleColor: "blue",
  ...fields,
});

const participants = (...parties: CallParticipant[]) =>
  OrderedMap.from(parties.map((each) => [each.phoneNumber, each] as const));

describe("the transcript on the call's screen", () => {
  const spoken = (segmentId: string, kind: "segment" | "nst"): TranscriptMessage => ({
    kind,
    segmentId,
    text: segmentId,
    sender: "",
    createdAt: 0,
    isFinal: true,
    trackId: "",
  });
  const connected: TranscriptMessage = {
    kind: MessageKind.System,
    type: "call_connected",
    segmentId: "call_connected",
    text: "",
    sender: "system",
    createdAt: 0,
  };
  const messages = OrderedMap.from<TranscriptMessage>(
    [spoken("hello", "segment"), spoken("mine", "nst"), connected, spoken("bye", "segment")].map(
      (message) => [message.segmentId, message],
    ),
  );
  const read = (showMySpeech: boolean, of = messages) => {
    const shown = selectRelayCallMessages(of, { showMySpeech });
    return Array.from({ length: shown.size }, (_, place) => shown.at(place)?.segmentId);
  };

  it("begins with the connection and shows the user's own speech only when asked to", () => {
    expect(read(true)).toEqual(["call_connected", "hello", "mine", "bye"]);
    expect(read(false)).toEqual(["call_connected", "hello", "bye"]);
    expect(read(false, messages.delete("call_connected"))).toEqual(["hello", "bye"]);
  });
});

describe("the notices of a call", () => {
  const itemsOf = (entry: CallEntry, held?: CallEntry) =>
    buildNativeRelayCallOverlayItems({
      entry,
      heldCalls: held && { held },
    });

  it("come in the order of their weight", () => {
    const entry = entryWith({
      isReconnecting: true,
      micDisabled: true,
      participants: participants(
        party(ANN, { sipCallStatus: SipCallStatus.Dialing }),
        party(BEN, { pending: true, displayName: " Ben " }),
      ),
    });
    expect(
      itemsOf(entry, entryWith({ participants: participants(party(ANN, { displayName: "Ann" })) })),
    ).toMatchObject([
      {
        id: "held-call:held",
        text: "Ann is on hold",
        emphasizedText: "on hold",
        secondaryActionLabel: "Swap",
      },
      { id: "reconnecting" },
      { id: "microphone-disabled", actionLabel: "Enable" },
      { id: `participant-ringing:${BEN}`, text: "Ringing Ben" },
    ]);
  });

  it("tell every waiting call, and the one on the screen without its name", () => {
    const held = entryWith({ isOnHold: true, displayName: "Ann" });
    const items = buildNativeRelayCallOverlayItems({
      activeCallId: "a",
      entry: held,
      heldCalls: { a: held, b: held, c: held },
    });
    expect(items.map(({ id, actionLabel }) => [getHeldCallId(id), actionLabel])).toEqual([
      ["a", "Resume"],
      ["b", "End"],
      ["c", "End"],
    ]);
  });

  it("name whoever can't be named otherwise", () => {
    const nameless = entryWith({ otherSideNumber: " ", displayName: "", participants: OrderedMap.empty() });
    expect(itemsOf(entryWith(), nameless)[0]?.text).toBe("Unknown caller is on hold");
    const ringing = participants(party(BEN, { sipCallStatus: SipCallStatus.Ringing }));
    expect(itemsOf(entryWith({ participants: ringing }))[0]?.text).toBe(`Ringing ${BEN}`);
    expect(itemsOf(entryWith({ participants: ringing, state: CallState.Connecting }))).toEqual([]);
  });
});

describe("what the call's view is told", () => {
  const speaker = { id: "s", name: "Speaker", type: AudioDeviceType.Speaker, uid: "" };
  const earpiece = { id: "e", name: "Phone", type: AudioDeviceType.Earpiece, uid: "" };
  const propsOf = (fields: Partial<Parameters<typeof buildNativeRelayCallDataProps>[0]>) =>
    buildNativeRelayCallDataProps({
      audioDevices: [speaker, earpiece],
      entry: entryWith(),
      transcriptFontSize: 22,
      ...fields,
    });

  it("takes an answered call for connected before anything can be sent", () => {
    const entry = entryWith({ direction: CallDirection.Incoming, state: CallState.Connecting });
    expect(propsOf({ entry })).toMatchObject({ callState: "connected", sendActionsEnabled: false });
  });

  it("selects an audio route that exists", () => {
    const gone = { ...speaker, id: "gone" };
    expect(propsOf({ selectedAudioDevice: speaker }).selectedAudioDevice?.id).toBe("s");
    expect(propsOf({ selectedAudioDevice: gone }).selectedAudioDevice?.id).toBe("e");
    expect(propsOf({ selectedAudioDevice: gone, audioDevices: [] }).selectedAudioDevice).toBeUndefined();
  });

  it("leaves the placeholders of templates to the view, and the contacts out", () => {
    const { strings, participants: shown } = propsOf({});
    expect(strings).toMatchObject({
      callDetailsTemplate: "Call details, {title}",
      inputActionTemplate: "{label} input action",
      languageChangedTemplate: "Language changed to {language}",
    });
    expect(shown[ANN]).not.toHaveProperty("contact");
  });
});
