import { getUserFromCache } from "#/src/api/queries/user";
import { forgetUser } from "#/src/db/forget-user";
import type { DbRepos } from "#/src/db/provider";
import { openKeyValue } from "#/src/platform/key-value";
import { readCachedSession } from "./storage";

/** By their ids, users whose account is gone, for as long as their words may still be on this phone. */
const deletedUsers = openKeyValue("mavu.deleted-users");

/** Call it before the sign-out, which forgets who the user was. */
export function noteDeletedUser(): void {
  for (const id of [getUserFromCache()?.id, readCachedSession()?.user?.externalId])
    if (id) deletedUsers.set(id, "");
}

/** Leaves nothing of what was written down for them. */
export async function forgetDeletedUsers(
  repos: Omit<DbRepos, "ready">,
  signedOut?: Promise<unknown>,
): Promise<void> {
  const ids = deletedUsers.getAllKeys();
  for (const id of ids) await forgetUser(repos, id);
  await signedOut;
  for (const id of ids) {
    // A call that the sign-out has ended was saved meanwhile.
    if (signedOut) await forgetUser(repos, id);
    deletedUsers.remove(id);
  }
}
