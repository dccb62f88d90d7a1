import type { DbRepos } from "./provider";

/** Deletes everything that was written down for a user whose account is gone. */
export async function forgetUser(repos: Omit<DbRepos, "ready">, userId: string): Promise<void> {
  await repos.callsRepo.forgetUser(userId);
  await repos.messagesRepo.deleteAll(userId);
  await repos.voicemailRepo.deleteAll(userId);
  await repos.ltSessionsRepo.forgetUser(userId);
  await repos.ltMessagesRepo.deleteAll(userId);
}
