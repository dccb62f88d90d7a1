import { MavuContactsModule } from "#/src/platform/contacts";
import { getCountryCode } from "./cached-user";

/** The speaker of a caption: the user's own id, or the party's number as the participants are keyed. */
export function getTranscriptionSenderId(identity: string): string {
  const [kind, name] = identity.split("_");
  if (!name) return identity;
  if (kind === "user") return name;
  if (kind === "sip") return MavuContactsModule.formatE164(name, getCountryCode()) || name;
  return identity;
}
