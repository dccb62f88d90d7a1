import type { PushMessage } from "#/src/platform/notifications/contract";
import { saveVoicemail } from "../api/voicemails";
import { type Db, tryToWrite } from "../database";
import { findProfile } from "../profiles";
import { nameRecording } from "../recordings";
import type { Call } from "./call";
import { messageOf } from "./messages";
import { partnerAt } from "./partners";

const GREETING_MS = 4000;

/** Takes messages for users who didn't answer. */
export class Mailbox {
  /** For each caller who is leaving a message, the function that stops them. */
  private readonly callers = new Set<() => void>();
  private messageCount = 0;

  constructor(
    private readonly db: Db,
    private readonly notify: (profileId: string, message: PushMessage) => void,
  ) {}

  answer(profileId: string, { id, options: { number, pace } }: Call): void {
    const turn = this.messageCount++;
    const { text, seconds } = messageOf(partnerAt(number), turn);
    const hangUp = pace.after(GREETING_MS + seconds * 1000, () => {
      this.callers.delete(hangUp);
      const voicemailId = tryToWrite(
        () =>
          findProfile(this.db, profileId) &&
          saveVoicemail(this.db, profileId, {
            from_number: number,
            duration: seconds,
            recording_id: nameRecording(turn, seconds),
            transcription_text: text,
            pending_requests: 1,
          }),
      );
      if (!voicemailId) return;
      this.notify(profileId, {
        title: "New voicemail",
        body: number,
        data: {
          type: "voicemail",
          origin: "quendo-backend",
          number,
          callSid: id,
          deepLink: `mavu://voicemail/${voicemailId}`,
        },
      });
    });
    this.callers.add(hangUp);
  }

  close(): void {
    for (const hangUp of this.callers) hangUp();
  }
}
