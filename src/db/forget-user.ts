import type { DbRepos } from "./provider";

/** Deletes everything that the phone's database holds of a user whose account is deleted. */
export async function forgetUser(repos: Omit<DbRepos, "ready">, userId: string): Promise<void> {
  await repos.callsRepo.forgetUser(userId);
  await repos.messagesRepo.deleteAll(userId);
  await repos.voicemailRepo.deleteAll(userId);
  await repos.ltSessionsRepo.forgetUser(userId);
  await repos.ltMessagesRepo.deleteAll(userId);
}
