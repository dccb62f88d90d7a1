import { readCachedSession } from "#/src/services/auth/storage";
import type { CallEntry } from "../engine/types";

/** Whose call it is, whoever is signed in by now. */
export const getOwner = ({ userId }: CallEntry): string | undefined =>
  userId ?? readCachedSession()?.user?.externalId ?? undefined;
