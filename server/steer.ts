import type { ServiceType } from "#/src/api/enums";
import type { CallPush } from "#/src/platform/notifications/call-push";
import type { LineAction } from "#/src/platform/rtc/line-protocol";
import type { HeartbeatEvent } from "./heartbeat";
import type { RecordKind } from "./records";
import type { Rule } from "./steering";

interface UserChanges {
  /** With "revoked-number" in it, the user's number counts as taken back. */
  quendo_number?: string;
  suspended?: boolean;
  suspension_reason?: string;
  bypass_block?: boolean;
  country_code?: string;
  /** False sends the user back into the registration; an empty `quendo_number` leaves the number to be assigned. */
  onboarding_completed?: boolean;
  settings?: Record<string, unknown>;
  /** Ids of forms whose signature no longer counts, such as "form-ip-cts". */
  withdrawn_forms?: string[];
}

interface NewVoicemail {
  from_number: string;
  transcription_text?: string;
  transcription_status?: "completed" | "failed";
  /** How many requests find the transcription unfinished. */
  pending_requests?: number;
}

/** What a test does to the world outside the app. Users are named by their phone number. */
export function steerService(address = process.env.SERVICE_URL ?? "http://localhost:8787") {
  async function request<Answer = unknown>(method: string, path: string, body?: unknown): Promise<Answer> {
    const response = await fetch(`${address}/_test${path}`, {
      method,
      body: body === undefined ? undefined : JSON.stringify(body),
    });
    if (!response.ok) throw new Error(`${method} ${path}: ${response.status} ${await response.text()}`);
    return (await response.json()) as Answer;
  }
  const rule = (body: Rule) => request("POST", "/rules", body);
  const user = (phoneNumber: string, path = "") => `/users/${encodeURIComponent(phoneNumber)}${path}`;

  return {
    /** Resets the whole service. This signs everybody out, so journeys that run side by side use `newUser` instead. */
    reset: () => request("POST", "/reset"),
    /** Adds a registered user with a history, whom no other test uses. */
    newUser: (name?: string) => request<{ phoneNumber: string }>("POST", "/users", { name }),
    changeUser: (phoneNumber: string, changes: UserChanges) => request("PATCH", user(phoneNumber), changes),

    rule,
    failNext: (path: string, status: number, code: string, reason?: string) =>
      rule({ path, status, code, reason, times: 1 }),
    /** Such as "voip_phone_error", "proxy_usage_not_allowed_error", "not_allowed_country_error". */
    refuseNextNumber: (code: string, phoneNumber?: string) =>
      rule({ path: "/numbers/acquire", status: 403, code, times: 1, phoneNumber }),

    /** Decides how checks of the user's call forwarding end: after some time, never, or at once with a refusal. */
    setForwarding: (phoneNumber: string, check: { enabledAfterMs?: number | null; refused?: boolean }) =>
      request("POST", user(phoneNumber, "/forwarding"), check),
    suggestService: (type: ServiceType | null) => request("POST", "/suggested-service", { type }),
    blockDevice: (deviceUid: string, blocked = true) =>
      request("POST", `/devices/${encodeURIComponent(deviceUid)}`, { blocked }),
    leaveVoicemail: (phoneNumber: string, voicemail: NewVoicemail) =>
      request<{ id: string }>("POST", user(phoneNumber, "/voicemails"), voicemail),

    heartbeat: (phoneNumber: string, event: HeartbeatEvent, data?: unknown) =>
      request("POST", user(phoneNumber, "/heartbeat"), { event, data }),
    /** Any code but 1000 makes the app connect again. */
    closeHeartbeat: (phoneNumber: string, code?: number) =>
      request("POST", user(phoneNumber, "/heartbeat/close"), { code }),
    /** Acts as the other side of the user's newest call, or as somebody who calls the user. */
    line: (phoneNumber: string, action: LineAction) => request("POST", user(phoneNumber, "/line"), action),
    /** The latest push for the user. Without a push account, it isn't sent but kept for tests. */
    undeliveredPush: (phoneNumber: string) => request<CallPush>("GET", user(phoneNumber, "/push")),

    records: <Body = Record<string, unknown>>(kind: RecordKind) => request<Body[]>("GET", `/records/${kind}`),
  };
}
