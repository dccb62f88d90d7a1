import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { type ContactMatch, MavuContactsModule } from "#/src/platform/contacts";
import {
  AudioDeviceType,
  CallDirection,
  type NativeParticipant,
  ParticipantState,
  SipCallStatus,
} from "#/src/platform/rtc/contract";
import { getAudioDeviceRouteIcon, sortAudioDevices } from "./audio-routes";
import { getCallerNumber, nameOtherParty, seedCallEntry } from "./build-call-entry";
import { applyCallConnectedSideEffects } from "./connected-call";
import { getCallParticipantTitle, getParticipantTitleColor, isConferenceCall } from "./participant-names";
import { updateParticipants } from "./participant-updates";
import { resolveParticipantName } from "./participants";
import { callActions, useCallStore } from "./store";
import { generateCallEndedMessage } from "./system-messages";
import { CallKind } from "./types";

const CALL = "call-1";
const ANN = "+12125550123";
const BEN = "+13125550107";
const { Dialing, Active, Hangup } = SipCallStatus;

const entry = () => {
  const found = useCallStore.getState().calls.get(CALL);
  if (!found) throw new Error("The call has gone");
  return found;
};
const texts = () => [...entry().messages.values()].map(({ text }) => text);
const parties = () =>
  [...entry().participants].map(([key, { displayName, sipCallStatus }]) => [key, displayName, sipCallStatus]);

const party = (phoneNumber: string, sipCallStatus: SipCallStatus = Active): NativeParticipant => ({
  identity: `sip_${phoneNumber}`,
  phoneNumber,
  sipCallStatus,
  state: ParticipantState.Active,
});

let contacts: Record<string, string>;

beforeEach(() => {
  createTestBackend({
    "GET /content/service-providers": {
      service_providers: [{ id: "1", name: "City Taxi", categories: [], phone_numbers: [{ number: BEN }] }],
    },
  });
  contacts = { [ANN]: "Ann Lee" };
  vi.spyOn(MavuContactsModule, "lookupByPhone").mockImplementation(async (number) => {
    const displayName = contacts[number];
    return displayName ? ({ id: number, displayName, phoneNumbers: [number] } satisfies ContactMatch) : null;
  });
  callActions.resetStore();
  callActions.addCall(CALL, seedCallEntry({ otherSideNumber: ANN, callKind: CallKind.Relay }));
});
afterEach(() => vi.restoreAllMocks());

it("names a party by its contact, its company or its number", async () => {
  const names = await Promise.all(
    [ANN, BEN, "+14155550100", "+442079460123", "911"].map((number) => resolveParticipantName(number, "US")),
  );
  expect(names).toEqual(["Ann Lee", "City Taxi", "(415) 555-0100", "+44 20 7946 0123", "911"]);
});

describe("the line's list of parties", () => {
  it("keeps who is known, however the line writes the number", async () => {
    await updateParticipants(CALL, [party(ANN)]);
    contacts = {};
    await updateParticipants(CALL, [party("2125550123")]);
    expect(parties()).toEqual([[ANN, "Ann Lee", Active]]);
    expect(entry().participants.last?.titleColor).toBe(getParticipantTitleColor(ANN));
    expect(texts()).toEqual([]);
  });

  it("tells of a third party that joins and leaves", async () => {
    await updateParticipants(CALL, [party(ANN)]);
    await updateParticipants(CALL, [party(ANN), party(BEN, Dialing)]);
    await updateParticipants(CALL, [party(ANN), party(BEN)]);
    expect(getCallParticipantTitle(entry())).toBe("Ann Lee, City Taxi");
    await updateParticipants(CALL, [party(ANN)]);
    expect(texts()).toEqual(["City Taxi joined the call", "City Taxi left the call"]);
    expect(parties()).toEqual([
      [ANN, "Ann Lee", Active],
      [BEN, "City Taxi", Hangup],
    ]);
    expect(isConferenceCall(entry().participants)).toBe(true);
    await updateParticipants(CALL, []);
    expect(getCallParticipantTitle({ ...entry(), otherSideNumber: "2125550123" })).toBe("Ann Lee");
  });

  it("counts by its turn, not by how long its lookups take", async () => {
    let answer = (_contact: null) => {};
    vi.mocked(MavuContactsModule.lookupByPhone).mockReturnValueOnce(
      new Promise((resolve) => {
        answer = resolve;
      }),
    );
    const older = updateParticipants(CALL, [party(ANN)]);
    await updateParticipants(CALL, [party(ANN, Hangup)]);
    answer(null);
    await older;
    expect(parties()).toEqual([[ANN, "Ann Lee", Hangup]]);
  });
});

it("prefers the name that came with the call", async () => {
  const titleOf = async (fields: { otherSideNumber: string; displayName?: string }) => {
    const seeded = seedCallEntry({ callKind: CallKind.Relay, ...fields });
    callActions.addCall(CALL, seeded);
    await nameOtherParty(seeded);
    return getCallParticipantTitle(entry());
  };
  expect(await titleOf({ otherSideNumber: ANN })).toBe("Ann Lee");
  expect(await titleOf({ otherSideNumber: ANN, displayName: "Doctor" })).toBe("Doctor");
  expect(await titleOf({ otherSideNumber: "" })).toBe("Unknown");
});

it("knows the other side by the direction of the call", () => {
  const numbers = { from: ANN, otherSideNumber: BEN };
  expect(getCallerNumber({ direction: CallDirection.Incoming, ...numbers })).toBe(ANN);
  expect(getCallerNumber({ direction: CallDirection.Outgoing, ...numbers })).toBe(BEN);
  expect(getCallerNumber({ direction: null, from: ANN })).toBe(ANN);
  expect(getCallerNumber({ direction: null })).toBeNull();
});

it("opens the transcript with the connection, which happens once", () => {
  callActions.addMessage(CALL, { ...generateCallEndedMessage(), segmentId: "early", text: "Heard early" });
  applyCallConnectedSideEffects(CALL);
  const { startTime } = entry();
  applyCallConnectedSideEffects(CALL);
  expect(texts()).toEqual(["Call connected", "Heard early"]);
  expect(entry().startTime).toBe(startTime);
});

it("lists the phone's own sound outputs before Bluetooth's", () => {
  const devices = (
    [
      ["Bluetooth", "Zed"],
      ["Speaker", "Speaker"],
      ["Bluetooth", "Alpha"],
      ["Earpiece", "Phone"],
      ["Wired", "Headset"],
      ["BluetoothLE", "Aid"],
      ["USB", "Dock"],
    ] as const
  ).map(([type, name]) => ({ id: name, uid: name, name, type: AudioDeviceType[type] }));
  const sorted = sortAudioDevices(devices).map((device) => [device.name, getAudioDeviceRouteIcon(device)]);
  expect(sorted).toEqual([
    ["Phone", "earpiece"],
    ["Speaker", "speaker"],
    ["Aid", "hearingAid"],
    ["Dock", "wired"],
    ["Headset", "wired"],
    ["Alpha", "bluetooth"],
    ["Zed", "bluetooth"],
  ]);
});
