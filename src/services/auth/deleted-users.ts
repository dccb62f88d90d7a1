import { getUserFromCache } from "#/src/api/queries/user";
import { forgetUser } from "#/src/db/forget-user";
import type { DbRepos } from "#/src/db/provider";
import { openKeyValue } from "#/src/platform/key-value";
import { readCachedSession } from "./storage";

/** The ids of users whose account was deleted, until their transcripts are deleted from this phone. */
const deletedUsers = openKeyValue("mavu.deleted-users");

/** Call it before the sign-out, which forgets who the user was. */
export function noteDeletedUser(): void {
  for (const id of [getUserFromCache()?.id, readCachedSession()?.user?.externalId])
    if (id) deletedUsers.set(id, "");
}

/** Deletes their transcripts from the database. If the app is closed meanwhile, its next start goes on. */
export async function forgetDeletedUsers(repos: Omit<DbRepos, "ready">): Promise<void> {
  // Before, `secure_delete` isn't set, and SQLite wouldn't overwrite the deleted texts.
  await repos.whenReady;
  for (const id of deletedUsers.getAllKeys()) {
    await forgetUser(repos, id);
    deletedUsers.remove(id);
  }
}
