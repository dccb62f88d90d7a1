// Pushes are sent by Firebase's HTTP interface, with a service account that the operator has created there.
import { createSign } from "node:crypto";
import { readFileSync } from "node:fs";
import { z } from "zod";
import type { CallPush } from "#/src/platform/notifications/call-push";
import type { Db } from "./database";

const SCOPE = "https://www.googleapis.com/auth/firebase.messaging";
const TOKEN_SECONDS = 3600;
const DAY_MS = 24 * 3600 * 1000;

const accountSchema = z.object({
  project_id: z.string(),
  client_email: z.string(),
  private_key: z.string(),
  token_uri: z.url(),
});
type Account = z.infer<typeof accountSchema>;

function readAccount(file: string): Account {
  try {
    return accountSchema.parse(JSON.parse(readFileSync(file, "utf8")));
  } catch {
    throw new Error(`${file} isn't the key file of a Firebase service account`);
  }
}

async function post(url: string, body: URLSearchParams | string, headers?: HeadersInit): Promise<unknown> {
  const response = await fetch(url, { method: "POST", body, headers, signal: AbortSignal.timeout(10_000) });
  if (!response.ok) throw new Error(`${new URL(url).host} answered ${response.status}`);
  return response.json();
}

/** Signs a request with the account's key and gets a token for it, which is valid for an hour. */
async function fetchToken({ client_email, private_key, token_uri }: Account): Promise<string> {
  const now = Math.floor(Date.now() / 1000);
  const claims = { iss: client_email, scope: SCOPE, aud: token_uri, iat: now, exp: now + TOKEN_SECONDS };
  const unsigned = [{ alg: "RS256", typ: "JWT" }, claims]
    .map((part) => Buffer.from(JSON.stringify(part)).toString("base64url"))
    .join(".");
  const signature = createSign("RSA-SHA256").update(unsigned).sign(private_key, "base64url");
  const grant = new URLSearchParams({
    grant_type: "urn:ietf:params:oauth:grant-type:jwt-bearer",
    assertion: `${unsigned}.${signature}`,
  });
  return z.object({ access_token: z.string() }).parse(await post(token_uri, grant)).access_token;
}

/** Reaches phones whose app doesn't run. Without an account nothing is sent. */
export class Pushes {
  private readonly account: Account | undefined;
  /** Without an account, the latest push for each user is kept here, so that a test can deliver it. */
  readonly undelivered = new Map<string, CallPush>();
  private token: Promise<string> | undefined;
  private tokenEnds = 0;

  constructor(
    private readonly db: Db,
    accountFile: string | undefined,
    private readonly say: (line: string) => void,
  ) {
    if (accountFile) this.account = readAccount(accountFile);
  }

  /** Sends a push to all phones of the user; it expires after `livesMs`. False if there is no account or no phone for it. */
  send(profileId: string, push: CallPush, livesMs = DAY_MS): boolean {
    const { account } = this;
    if (!account) {
      this.undelivered.set(profileId, push);
      return false;
    }
    const devices = this.db
      .prepare<[string], { token: string | null }>(
        "SELECT json_extract(record, '$.fcm_token') AS token FROM device WHERE profile_id = ? AND blocked = 0",
      )
      .all(profileId);
    const tokens = devices.flatMap(({ token }) => token || []);
    for (const token of tokens) {
      this.deliver(account, {
        token,
        data: push,
        android: { priority: "HIGH", ttl: `${livesMs / 1000}s` },
      }).catch((error: Error) => this.say(`A push failed: ${error.message}`));
    }
    return tokens.length > 0;
  }

  private async deliver(account: Account, message: object): Promise<void> {
    if (Date.now() >= this.tokenEnds) {
      this.token = fetchToken(account);
      // Renewed five minutes early or, if this request fails, with the next push.
      this.tokenEnds = Date.now() + (TOKEN_SECONDS - 300) * 1000;
      this.token.catch(() => {
        this.tokenEnds = 0;
      });
    }
    const url = `https://fcm.googleapis.com/v1/projects/${account.project_id}/messages:send`;
    await post(url, JSON.stringify({ message }), {
      "Content-Type": "application/json",
      Authorization: `Bearer ${await this.token}`,
    });
  }
}
