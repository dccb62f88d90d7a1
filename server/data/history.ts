import type { NewCall } from "../api/calls";
import type { NewVoicemail } from "../api/voicemails";

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;

const answered = (seconds: number) => ({ duration: seconds + 8, accepted_duration: seconds });
const missed = { missed_call: 1, duration: 21, accepted_duration: 0 };
const cancelled = { duration: 12, accepted_duration: 0 };

type Row = [ago: number, number: string, direction: NewCall["direction"], details: Partial<NewCall>];

/** The history of a user who has been here for a while: calls of every kind, from minutes to months ago. */
const calls: Row[] = [
  [25 * MINUTE, "+13125550107", "outbound-api", answered(312)],
  [2 * HOUR, "+19175550142", "inbound", missed],
  [3 * HOUR, "+19175550142", "inbound", missed],
  [5 * HOUR, "+14155550121", "inbound", { ...answered(754), valid_forwarding: 1 }],
  [9 * HOUR, "+18335550163", "inbound", { ...missed, spam: 1 }],
  [DAY + 2 * HOUR, "+12125550101", "outbound-api", answered(1260)],
  [DAY + 4 * HOUR, "+17872340155", "outbound-dial", cancelled],
  [2 * DAY, "anonymous", "inbound", { ...missed, phone_tag: "ANONYMOUS" }],
  [3 * DAY, "+14165550188", "inbound", answered(95)],
  [3 * DAY + HOUR, "+14155550121", "outbound-api", answered(428)],
  [6 * DAY, "+17735550103", "outbound-api", answered(61)],
  [12 * DAY, "911", "outbound-api", { ...answered(44), phone_tag: "EMERGENCY" }],
  [34 * DAY, "+12065550102", "outbound-api", answered(1810)],
  [210 * DAY, "+19175550142", "outbound-api", answered(233)],
];

export const PAST_CALLS = calls.map(([ago, phone_number, direction, details]) => ({
  ago,
  call: { phone_number, direction, ...details },
}));

export const PAST_VOICEMAILS: { ago: number; voicemail: NewVoicemail }[] = [
  {
    ago: 2 * HOUR,
    voicemail: {
      from_number: "+19175550142",
      recording_id: "recording-1",
      duration: 9,
      transcription_text:
        "Hi, it's Maya. I tried you twice. Dinner moved to seven, same place. Call me if that's too late for you.",
    },
  },
  {
    ago: DAY,
    voicemail: {
      from_number: "+13125550107",
      recording_id: "recording-2",
      duration: 12,
      transcription_text:
        "Hello, this is Lakeside Clinic. Your hearing test is on Thursday at nine thirty. Please bring your current devices along.",
    },
  },
  {
    ago: 4 * DAY,
    voicemail: {
      from_number: "+14155550121",
      recording_id: "recording-3",
      duration: 7,
      read: 1,
      transcription_text: "Got your message. The photos are lovely, thank you! Talk on Sunday.",
    },
  },
  {
    ago: 9 * DAY,
    voicemail: {
      from_number: "+18335550163",
      recording_id: "",
      duration: 3,
      read: 1,
      transcription_status: "failed",
    },
  },
];
