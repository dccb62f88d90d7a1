import type { Context } from "hono";
import { createMiddleware } from "hono/factory";
import { type Auth, readToken } from "../auth";
import type { Db } from "../database";
import type { Heartbeat } from "../heartbeat";
import { turn } from "../in-turn";
import { findProfileByAuthId, type Profile } from "../profiles";
import type { Pushes } from "../pushes";
import { Refusal } from "../refusal";
import { isSignedIn } from "../sessions";
import type { Steering } from "../steering";

export interface Service {
  db: Db;
  auth: Auth;
  heartbeat: Heartbeat;
  steering: Steering;
  pushes: Pushes;
  development: boolean;
  /** The service's public address, if that isn't the one at which it listens. */
  url?: string;
}

export interface SignedIn {
  Variables: { profile: Profile; sessionId: string };
}

/** The service's address as the phone knows it, for links: an emulator has another name for this machine. */
export const addressOfService = (c: Context, url?: string) => url ?? new URL(c.req.url).origin;

/** Finds the user and the session of a call-service token, or refuses it; a deleted account has a reason of its own. */
export async function admit({ auth, db }: Pick<Service, "auth" | "db">, token: string) {
  const spokenFor = token ? await readToken(auth, token).catch(() => null) : null;
  const profile = spokenFor && findProfileByAuthId(db, spokenFor.userId);
  if (spokenFor && !profile) throw new Refusal(401, "unauthorized_error", "account_deleted");
  if (!profile || !isSignedIn(db, spokenFor.sessionId))
    throw new Refusal(401, "unauthorized_error", token ? "invalid_token" : "missing_token");
  return { profile, sessionId: spokenFor.sessionId };
}

export const tokenOf = (c: Context): string =>
  /^Bearer (.+)$/.exec(c.req.header("Authorization") ?? "")?.[1] ?? "";

export const signedIn = (service: Service) =>
  createMiddleware<SignedIn>(async (c, next) => {
    const { profile, sessionId } = await admit(service, tokenOf(c));
    c.set("profile", profile);
    c.set("sessionId", sessionId);
    await turn(profile.id);
    await next();
  });
