import { t } from "@lingui/core/macro";
import { randomUUID } from "#/src/platform/random-uuid";
import { MessageKind, type SystemMessage, SystemMessageType } from "./types";

const SYSTEM_SENDER = "system";

const systemMessage = (type: SystemMessageType, text: string, segmentId: string): SystemMessage => ({
  kind: MessageKind.System,
  type,
  text,
  segmentId,
  sender: SYSTEM_SENDER,
  createdAt: Date.now(),
});

// A call connects and ends once: a second note takes the place of the first.
export const generateCallConnectedMessage = () =>
  systemMessage(SystemMessageType.CallConnected, t`Call connected`, SystemMessageType.CallConnected);

export const generateCallEndedMessage = () =>
  systemMessage(SystemMessageType.CallEnded, t`Call ended`, SystemMessageType.CallEnded);

export const generateParticipantJoinedMessage = (participantName: string) =>
  systemMessage(SystemMessageType.ParticipantJoined, t`${participantName} joined the call`, randomUUID());

export const generateParticipantLeftMessage = (participantName: string) =>
  systemMessage(SystemMessageType.ParticipantLeft, t`${participantName} left the call`, randomUUID());

/** For the transcript of the call that goes on when another one ends. */
export const generateOtherCallEndedMessage = (name: string) =>
  systemMessage(SystemMessageType.ParticipantLeft, t`${name} hung up`, randomUUID());

export const generateLanguageChangedMessage = (languageName: string): SystemMessage => ({
  ...systemMessage(SystemMessageType.LanguageChanged, t`Language changed to ${languageName}`, randomUUID()),
  languageName,
});
