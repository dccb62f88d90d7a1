import type { RelayCallMessage, RelayCallParticipant } from "../contract";

/** What a line is to its reader: words heard, typed or spoken by the reader, keypad tones, or a note on the call. */
export type LineLook = "heard" | "typed" | "spoken" | "tones" | "note";

export interface Parties {
  localUserId?: string;
  participants: Record<string, RelayCallParticipant>;
}

export function lookOf(message: RelayCallMessage, { localUserId, participants }: Parties): LineLook {
  switch (message.kind) {
    case "system":
      return "note";
    case "dtmf":
      return "tones";
    case "nst":
      return "spoken";
    case "chat":
      // The line has another id for the user than the app, so the user is recognised as the one who is no participant.
      return message.sender in participants ? "heard" : "typed";
    case "segment":
      return message.sender === localUserId ? "spoken" : "heard";
  }
}

export interface Turn {
  look: LineLook;
  /** The line begins what this speaker says, rather than going on with it. */
  opens: boolean;
  /** Who speaks, where the call has several parties and the line opens a turn. */
  speaker?: string;
  speakerColor?: RelayCallParticipant["titleColor"];
}

export function turnOf(
  message: RelayCallMessage,
  previous: RelayCallMessage | undefined,
  parties: Parties,
): Turn {
  const look = lookOf(message, parties);
  const opens =
    previous === undefined || lookOf(previous, parties) !== look || previous.sender !== message.sender;
  const named = look === "heard" && opens && message.kind === "segment" && message.showSpeakerTitle;
  if (!named) return { look, opens };
  const participant = parties.participants[message.sender];
  return {
    look,
    opens,
    speaker: participant?.displayName.trim() || message.sender,
    speakerColor: participant?.titleColor,
  };
}
