import { FALLBACK_COUNTRY_CODE, getUserFromCache } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";

/** The signed-in user as far as known right now: a call never waits for it, nor fails over it. */
export function getCachedUser(): User | undefined {
  try {
    return getUserFromCache();
  } catch {
    return undefined;
  }
}

export const getCountryCode = (): string => getCachedUser()?.country_code || FALLBACK_COUNTRY_CODE;
