import type { PushMessage } from "#/src/platform/notifications/contract";
import { CallDirection, CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { type NewCall, saveCall } from "../api/calls";
import type { Service } from "../api/context";
import { placeOf } from "../data/area-codes";
import { tryToWrite } from "../database";
import { dialCode } from "../mobile-carrier";
import { findProfile, settingsOf } from "../profiles";
import type { Call } from "./call";
import type { LineHost } from "./line";
import type { Mailbox } from "./mailbox";
import { partnerAt } from "./partners";

type Reach = Pick<LineHost, "tell"> & {
  /** Announces the call by a push if the phone isn't connected. */
  wake(call: Call): void;
  notify(profileId: string, message: PushMessage): void;
  mailbox: Mailbox;
};

/** After these ends of an unanswered call, the caller reaches the mailbox. After others, the caller has hung up. */
const LEAVES_MESSAGE: ReadonlySet<CallEndReason> = new Set([
  CallEndReason.Timeout,
  CallEndReason.User,
  CallEndReason.System,
]);

/** Whether nobody answered an incoming call. One that the user declined isn't missed. */
const isMissed = ({ options, state, endReason }: Call): boolean =>
  options.direction === CallDirection.Incoming &&
  state === CallState.Ringing &&
  endReason !== CallEndReason.User;

function remember({ db }: Pick<Service, "db">, profileId: string, call: Call, details?: Partial<NewCall>) {
  if (!findProfile(db, profileId)) return;
  const { number, direction } = call.options;
  const incoming = direction === CallDirection.Incoming;
  saveCall(db, profileId, {
    call_sid: call.id,
    phone_number: number,
    phone_tag: partnerAt(number).kind === "emergency" ? "EMERGENCY" : null,
    direction: incoming ? "inbound" : "outbound-api",
    start_time: call.startedAt.toISOString(),
    duration: call.age,
    accepted_duration: call.seconds,
    missed_call: Number(isMissed(call)),
    ...placeOf(number),
    ...details,
  });
}

/** Tells a line what it has to know of its user, and saves and reports their calls. */
export function hostOf(
  service: Service,
  profileId: string,
  { wake, notify, mailbox, ...phone }: Reach,
): LineHost {
  const { db, heartbeat, steering, development } = service;
  const profile = () => {
    const found = findProfile(db, profileId);
    if (!found) throw new Error("The account was deleted");
    return found;
  };

  function answerForUser(call: Call): void {
    const { id, endReason, options } = call;
    if (LEAVES_MESSAGE.has(endReason)) mailbox.answer(profileId, call);
    // The service ends a call by itself while the user is calling for help: a notification would disturb them.
    if (!isMissed(call) || endReason === CallEndReason.System) return;
    const data = { type: "missed_call", origin: "quendo-backend", number: options.number, callSid: id };
    notify(profileId, { title: "Missed call", body: options.number, data });
  }

  return {
    ...phone,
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
    incoming: (call) => {
      heartbeat.send(profileId, "user.incoming_call", { call_sid: call.id, from: call.options.number });
      wake(call);
    },
    // Saved when the call begins, since the phone asks for the record as soon as its user hangs up.
    opened: (call) =>
      tryToWrite(() =>
        remember(service, profileId, call, { suggested_service_type: steering.takeSuggestedService() }),
      ),
    finished: (call) => {
      tryToWrite(() => remember(service, profileId, call));
      if (call.options.direction !== CallDirection.Incoming) return;
      heartbeat.send(profileId, "user.incoming_call_update", { call_sid: call.id, state: "ended" });
      if (call.state === CallState.Ringing) answerForUser(call);
    },
  };
}
