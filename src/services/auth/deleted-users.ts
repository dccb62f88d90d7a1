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

/** Leaves nothing of what was written down for them. The next start goes on where this one ends. */
export async function forgetDeletedUsers(repos: Omit<DbRepos, "ready">): Promise<void> {
  // Before that, the file keeps the words of deleted rows.
  await repos.whenReady;
  for (const id of deletedUsers.getAllKeys()) {
    await forgetUser(repos, id);
    deletedUsers.remove(id);
  }
}
