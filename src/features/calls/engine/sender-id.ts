import { normalizePhoneNumberE164 } from "#/src/foundation/phone-numbers/phone-number";
import { getCountryCode } from "./cached-user";

/** The speaker of a caption: the user's own id, or the party's number as the participants are keyed. */
export function getTranscriptionSenderId(identity: string): string {
  const [kind, name] = identity.split("_");
  if (!name) return identity;
  if (kind === "user") return name;
  if (kind === "sip") return normalizePhoneNumberE164(name, getCountryCode());
  return identity;
}
