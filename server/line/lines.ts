import type { WebSocket } from "ws";
import { CallDirection, CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { LINE_BEAT_MS, type LineEvent, type LineHello } from "#/src/platform/rtc/line-protocol";
import { type NewCall, saveCall } from "../api/calls";
import type { Service } from "../api/context";
import { saveVoicemail } from "../api/voicemails";
import { placeOf } from "../data/area-codes";
import { dialCode } from "../mobile-carrier";
import { findProfile, settingsOf } from "../profiles";
import { nameRecording } from "../recordings";
import type { Call } from "./call";
import { Line, type LineHost } from "./line";
import { messageOf } from "./messages";
import { partnerAt } from "./partners";
import { helloSchema } from "./requests";
import { Session } from "./session";

/** As long as a phone may be out of reach before its calls end. */
const OUT_OF_REACH_MS = 15_000;
const GREETING_MS = 4000;
const UNANSWERED: readonly CallEndReason[] = [CallEndReason.Timeout, CallEndReason.User];

interface Held {
  profileId: string;
  line: Line;
  session: Session;
  farewell?: ReturnType<typeof setTimeout>;
}

/** The lines of all phones, by the id that each phone gave itself. */
export class Lines {
  private readonly held = new Map<string, Held>();
  /** Those who are speaking after the tone. */
  private readonly onVoicemail = new Set<() => void>();
  private messageCount = 0;
  private readonly pulse = setInterval(() => {
    for (const { line, session } of this.held.values()) session.beat(line.hasCalls);
  }, LINE_BEAT_MS);

  constructor(private readonly service: Omit<Service, "lines">) {}

  join(profileId: string, socket: WebSocket): void {
    let session: Session | undefined;
    socket.on("message", (data) => {
      try {
        const message = JSON.parse(String(data));
        if (session) session.hear(message);
        else session = this.admit(profileId, socket, helloSchema.parse(message));
      } catch {
        socket.close(1003, "Not a request");
      }
    });
  }

  /** The line that the user's phone opened last. */
  ofUser(profileId: string): Line | undefined {
    return [...this.held.values()].findLast(
      (held) => held.profileId === profileId && held.session.isConnected,
    )?.line;
  }

  close(): void {
    clearInterval(this.pulse);
    for (const hangUp of this.onVoicemail) hangUp();
    for (const { line, farewell } of this.held.values()) {
      clearTimeout(farewell);
      line.close();
    }
    this.held.clear();
  }

  private admit(profileId: string, socket: WebSocket, { line: lineId, heard }: LineHello): Session {
    const former = this.held.get(lineId);
    const known = former?.profileId === profileId ? former : undefined;
    const held = known ?? this.open(profileId, heard);
    this.held.delete(lineId);
    this.held.set(lineId, held);
    clearTimeout(held.farewell);
    held.session.attach(socket, { ready: known !== undefined }, heard);
    socket.on("close", () => {
      if (held.session.detach(socket)) this.lose(lineId, held);
    });
    return held.session;
  }

  private open(profileId: string, heard: number): Held {
    const line = new Line(this.hostFor(profileId, (event) => session.tell(event)));
    const session = new Session(heard, (request) => line.answer(request));
    return { profileId, line, session };
  }

  private lose(lineId: string, held: Held): void {
    held.farewell = setTimeout(() => {
      held.line.close();
      this.held.delete(lineId);
    }, OUT_OF_REACH_MS).unref();
  }

  private hostFor(profileId: string, tell: (event: LineEvent) => void): LineHost {
    const { db, heartbeat, steering, development } = this.service;
    const profile = () => {
      const found = findProfile(db, profileId);
      if (!found) throw new Error("The account was deleted");
      return found;
    };
    return {
      tell,
      steerable: development,
      dialCode: (code) => dialCode(db, profileId, code),
      user: () => {
        const own = profile();
        const settings = settingsOf(own);
        return {
          id: own.id,
          number: own.quendo_number.startsWith("+") ? own.quendo_number : "",
          language: settings.speech_to_text ?? "en-US",
          voice: {
            speaks: settings.communication_preference !== "typing",
            transcribed: settings.transcribe_quendo_side === true,
            shownNumber: settings.verified_caller_id_enabled ? own.personal_number : own.quendo_number,
          },
          hidesBadLanguage: settings.show_profanities === false,
        };
      },
      isBlocked: (number) => {
        const isListed = (query: string) => db.prepare(query).get(profileId, number) !== undefined;
        return (
          isListed("SELECT 1 FROM blocked_number WHERE profile_id = ? AND phone_number = ?") ||
          (settingsOf(profile()).block_spam_calls === true &&
            isListed("SELECT 1 FROM call WHERE profile_id = ? AND phone_number = ? AND spam = 1"))
        );
      },
      incoming: (call) =>
        heartbeat.send(profileId, "user.incoming_call", { call_sid: call.id, from: call.options.number }),
      // The phone asks for a call's record the moment its user hangs up.
      opened: (call) =>
        this.remember(profileId, call, { suggested_service_type: steering.takeSuggestedService() }),
      finished: (call) => {
        this.remember(profileId, call);
        if (call.options.direction !== CallDirection.Incoming) return;
        heartbeat.send(profileId, "user.incoming_call_update", { call_sid: call.id, state: "ended" });
        if (call.state === CallState.Ringing && UNANSWERED.includes(call.endReason))
          this.takeMessage(profileId, call);
      },
    };
  }

  /** Whoever isn't answered hears the greeting and leaves a message; a caller who gave up doesn't. */
  private takeMessage(profileId: string, { id, options: { number, pace } }: Call): void {
    const turn = this.messageCount++;
    const { text, seconds } = messageOf(partnerAt(number), turn);
    const hangUp = pace.after(GREETING_MS + seconds * 1000, () => {
      this.onVoicemail.delete(hangUp);
      const { db } = this.service;
      if (!findProfile(db, profileId)) return;
      const voicemailId = saveVoicemail(db, profileId, {
        from_number: number,
        duration: seconds,
        recording_id: nameRecording(turn, seconds),
        transcription_text: text,
        pending_requests: 1,
      });
      this.ofUser(profileId)?.notify({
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
    this.onVoicemail.add(hangUp);
  }

  private remember(profileId: string, call: Call, details?: Partial<NewCall>): void {
    const { db } = this.service;
    if (!findProfile(db, profileId)) return;
    const { number, direction } = call.options;
    const incoming = direction === CallDirection.Incoming;
    saveCall(db, profileId, {
      call_sid: call.id,
      phone_number: number,
      phone_tag: /^\d{3}$/.test(number) ? "EMERGENCY" : null,
      direction: incoming ? "inbound" : "outbound-api",
      start_time: call.startedAt.toISOString(),
      duration: Math.round((Date.now() - call.startedAt.getTime()) / 1000),
      accepted_duration: call.seconds,
      missed_call: Number(incoming && call.state === CallState.Ringing),
      ...placeOf(number),
      ...details,
    });
  }
}
