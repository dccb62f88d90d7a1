import { Hono } from "hono";
import { z } from "zod";
import { Refusal, readBody } from "../refusal";
import { type Service, type SignedIn, tokenOf } from "./context";

/** Signs a phone in by the push token that an earlier install of the app has registered. */
export function openFormerTokens({ db, auth }: Service) {
  return new Hono().post("/auth/migrate-provider", async (c) => {
    const { device_token } = await readBody(
      c,
      z.object({ device_token: z.string().min(1), token_type: z.literal("fcm") }),
    );
    const owner = db
      .prepare<[string], { auth_id: string }>(
        `SELECT auth_id FROM device JOIN profile ON profile.id = device.profile_id
         WHERE json_extract(record, '$.fcm_token') = ?`,
      )
      .get(device_token);
    if (!owner) throw new Refusal(401, "unauthorized_error", "unknown_device_token");
    const { internalAdapter } = await auth.$context;
    const session = await internalAdapter.createSession(owner.auth_id);
    return c.json({ token: session.token });
  });
}

/** Routes by which earlier versions of the app exchange their tokens. */
export function formerTokens(service: Service) {
  return new Hono<SignedIn>()
    .get("/auth/voip/token", (c) => c.json({ token: tokenOf(c) }))
    .get("/auth/intercom/jwt", async (c) => {
      const { token } = await service.auth.api.signJWT({ body: { payload: { user_id: c.var.profile.id } } });
      return c.json({ jwt: token });
    })
    .post("/auth/register", (c) => c.json({ id: c.var.profile.id }))
    .post("/auth/firebase/migrate", (c) => c.json({ success: true }))
    .post("/auth/migrate-legacy-token", (c) => c.json({ token: tokenOf(c) }))
    .post("/auth/:method/verify", (c) => c.json({ verified: true }))
    .post("/rtc/migrate", (c) => c.json({ success: true }));
}
