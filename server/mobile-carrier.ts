import { wait } from "#/packages/core/wait";
import type { Service } from "./api/context";
import { changeSettings } from "./api/settings";
import type { Db } from "./database";
import { findProfile, settingsOf } from "./profiles";
import type { ForwardingCheck } from "./steering";

const FORWARD = [/^\*21\*(\d+)#$/, /^\*72(\d+)$/];
const STOP = ["#21#", "*73"];

/** The user's mobile carrier: forwards calls to the number in a code, and stops doing so. Unknown codes fail. */
export function dialCode(db: Db, profileId: string, code: string): string {
  if (STOP.includes(code)) {
    db.prepare("DELETE FROM forwarding WHERE profile_id = ?").run(profileId);
    return "Call forwarding is off";
  }
  const number = FORWARD.map((form) => form.exec(code)?.[1]).find(Boolean);
  if (!number) throw new Error("Invalid MMI code");
  db.prepare(
    "INSERT INTO forwarding VALUES (?, ?) ON CONFLICT (profile_id) DO UPDATE SET to_number = excluded.to_number",
  ).run(profileId, number);
  return `Calls are forwarded to ${number}`;
}

function isForwardedHere(db: Db, profileId: string): boolean {
  const forwarded = db
    .prepare<[string], { to_number: string }>("SELECT to_number FROM forwarding WHERE profile_id = ?")
    .get(profileId);
  const own = findProfile(db, profileId)?.quendo_number ?? "";
  return forwarded !== undefined && own.endsWith(forwarded.to_number.replace(/^0/, ""));
}

/** Calls the user's mobile number, and sees whether the call arrives here. Settles when that is known. */
export async function checkForwarding(
  service: Service,
  { id: profileId }: { id: string },
  { enabledAfterMs, refused }: ForwardingCheck,
): Promise<void> {
  if (refused) {
    const end = () => {
      if (service.db.open && findProfile(service.db, profileId))
        changeSettings(service, profileId, { call_forwarding_ended_at: new Date().toISOString() });
    };
    end();
    if (enabledAfterMs !== null) setTimeout(end, enabledAfterMs);
    return;
  }
  if (enabledAfterMs === null) return;
  await wait(enabledAfterMs);
  const profile = service.db.open ? findProfile(service.db, profileId) : undefined;
  if (!profile) return;
  const isForwarded = isForwardedHere(service.db, profileId);
  if (isForwarded !== Boolean(settingsOf(profile).call_forwarding_enabled))
    changeSettings(service, profileId, { call_forwarding_enabled: isForwarded });
}
