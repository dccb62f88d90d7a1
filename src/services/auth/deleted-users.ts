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

/** Deletes their words from the database. What isn't done when the app is closed, the next start does. */
export async function forgetDeletedUsers(repos: Omit<DbRepos, "ready">): Promise<void> {
  // Only then does SQLite overwrite what it deletes (`secure_delete`).
  await repos.whenReady;
  for (const id of deletedUsers.getAllKeys()) {
    await forgetUser(repos, id);
    deletedUsers.remove(id);
  }
}
