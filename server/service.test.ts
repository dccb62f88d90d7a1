import { afterAll, beforeAll, describe, expect, it } from "vitest";
import type { RecentCallGroup, User, VoicemailsPage } from "#/src/api/types";
import { SEED } from "./seed";
import { startTestService, type TestService } from "./testing";

let service: TestService;
let token: string;

beforeAll(async () => {
  service = await startTestService();
  token = await service.signIn(SEED.user.phoneNumber);
});
afterAll(() => service.close());

const me = async (of = token) => (await service.api<User>(of, "GET", "/users/me")).body;

describe("sign-in", () => {
  it("registers a new number, and knows it the next time", async () => {
    const verify = async () => {
      await service.post("/api/auth/phone-number/send-otp", { phoneNumber: SEED.newPhoneNumber });
      const answer = await service.post("/api/auth/phone-number/verify", {
        phoneNumber: SEED.newPhoneNumber,
        code: SEED.code,
      });
      return {
        session: answer.headers.get("set-auth-token"),
        ...((await answer.json()) as { isNewUser: boolean }),
      };
    };
    const first = await verify();
    expect(first).toMatchObject({ isNewUser: true, user: { onboardingCompleted: false, isNewUser: true } });
    await fetch(`${service.address}/api/auth/update-user`, {
      method: "POST",
      headers: { "Content-Type": "application/json", Authorization: `Bearer ${first.session}` },
      body: JSON.stringify({ onboardingCompleted: true }),
    });
    expect(await verify()).toMatchObject({ isNewUser: false, user: { onboardingCompleted: true } });
  });

  it.each([
    ["a wrong code", "verify", { phoneNumber: "+12125550111", code: "0000" }, "INVALID_OTP"],
    [
      "a number nobody asked a code for",
      "verify",
      { phoneNumber: "+12125550112", code: "4242" },
      "OTP_NOT_FOUND",
    ],
    ["no number", "send-otp", { phoneNumber: "12" }, "INVALID_PHONE_NUMBER"],
    ["a number written otherwise", "send-otp", { phoneNumber: "+1 (212) 555-0122" }, "INVALID_PHONE_NUMBER"],
    ["a country that isn't served", "send-otp", { phoneNumber: "+442079460321" }, "REGION_NOT_SUPPORTED"],
  ])("refuses %s", async (_case, step, body, code) => {
    if (code === "INVALID_OTP") await service.post("/api/auth/phone-number/send-otp", body);
    const answer = await service.post(`/api/auth/phone-number/${step}`, body);
    expect(answer.ok).toBe(false);
    expect(await answer.json()).toMatchObject({ code });
  });

  it("refuses pages of other machines", async () => {
    const answer = await fetch(`${service.address}/logos/harbor-bank.svg`, {
      headers: { Origin: "https://elsewhere.example" },
    });
    expect(answer.headers.get("Access-Control-Allow-Origin")).toBeNull();
  });
});

describe("requests", () => {
  it.each([
    ["without a token", "", "missing_token"],
    ["with a forged token", "a.b.c", "invalid_token"],
  ])("are refused %s", async (_case, sent, reason) => {
    expect(await service.api(sent, "GET", "/users/me")).toEqual({
      status: 401,
      body: { error: { code: "unauthorized_error", type: "authentication_error", reason } },
    });
  });

  it.each([
    ["PATCH", "/users/me", "{", 400, "validation_error"],
    ["PATCH", "/users/me", { ssn: "12345" }, 400, "validation_error"],
    ["PATCH", "/users/me", { name: "R2D2 ☠" }, 400, "user_name_invalid"],
    ["PATCH", "/users/me", { email: "robin@" }, 400, "email_invalid_error"],
    ["PATCH", "/settings", { communication_preference: "shouting" }, 400, "validation_error"],
    ["PATCH", "/calls/nobody", { vote: 6 }, 400, "validation_error"],
    ["DELETE", "/calls/bulk", { call_sids: "all" }, 400, "validation_error"],
    ["POST", "/blocked-numbers", { blocked_numbers: ["555"] }, 400, "validation_error"],
    ["POST", "/compliance/consent", { form_id: "form-of-nobody" }, 400, "validation_error"],
    ["PUT", "/user/address", { city: "New York" }, 400, "validation_error"],
    ["PATCH", "/settings", { voicemail_greeting: "Hello".repeat(5000) }, 413, "request_too_large_error"],
    ["GET", "/nowhere", undefined, 404, "not_found_error"],
  ])("%s %s with %j is answered by %i %s", async (method, path, body, status, code) => {
    expect(await service.api(token, method, path, body)).toMatchObject({ status, body: { error: { code } } });
  });

  it("of other users find nothing of this one", async () => {
    const { phoneNumber } = await service.steer.newUser();
    const stranger = await service.signIn(phoneNumber);
    const calls = (await service.api<RecentCallGroup[]>(token, "GET", "/calls/recent")).body;
    const voicemails = (await service.api<VoicemailsPage>(token, "GET", "/voicemails")).body.data;
    const call = `/calls/${calls[0]?.calls[0]?.call_sid}`;
    const voicemail = `/voicemails/${voicemails[0]?.id}`;
    for (const [method, path, body] of [
      ["GET", call],
      ["PATCH", call, { vote: 1 }],
      ["DELETE", call],
      ["GET", voicemail],
      ["DELETE", voicemail],
      ["PATCH", "/voicemails", { id: voicemails[0]?.id, read: true }],
      ["GET", `/voicemails/transcription/${voicemails[0]?.id}`],
    ] as const) {
      expect((await service.api(stranger, method, path, body)).status, `${method} ${path}`).toBe(404);
    }
    await service.api(stranger, "DELETE", "/calls/bulk", { call_sids: [calls[0]?.calls[0]?.call_sid] });
    expect((await service.api<RecentCallGroup[]>(token, "GET", "/calls/recent")).body).toEqual(calls);
  });
});

describe("the user", () => {
  it("never gets the social security digits back", async () => {
    await service.api(token, "PATCH", "/users/me", { ssn: "6789" });
    expect(JSON.stringify(await me())).not.toContain("6789");
    expect((await me()).ssn).not.toBe("");
  });

  it("changes the service by the preference, and signs the form that it needs", async () => {
    expect(await me()).toMatchObject({ service_type: "ip_cts", required_consents: [] });
    await service.api(token, "PATCH", "/settings", { communication_preference: "typing" });
    expect(await me()).toMatchObject({ service_type: "ip_relay", required_consents: ["IP Relay"] });

    const sign = (body: object) =>
      service.api(token, "POST", "/compliance/consent", { form_id: "form-ip-relay", ...body });
    await sign({ accepted_at: "2026-01-02T03:04:05.678Z", withdrew: false });
    expect((await me()).required_consents).toEqual([]);
    await sign({ withdrew: true });
    expect((await me()).required_consents).toEqual(["IP Relay"]);
    const { body } = await service.api<{ consents: { form_id: string }[] }>(
      token,
      "GET",
      "/compliance/consents",
    );
    expect(body.consents.filter(({ form_id }) => form_id === "form-ip-relay")).toMatchObject([
      { withdrew: true },
    ]);
    await service.api(token, "PATCH", "/settings", { communication_preference: "speaking" });
  });

  it("may have any name that the app takes", async () => {
    const name = "Ann O‘Brien";
    expect((await service.api(token, "PATCH", "/users/me", { name })).status).toBe(200);
    expect((await me()).name).toBe(name);
  });

  it("reads the call language back under its other names", async () => {
    const sent = { tts_language: "es-US", stt_language: "es-US" };
    const { body } = await service.api(token, "PATCH", "/settings", sent);
    expect(body).toMatchObject({ text_to_speech: "es-US", speech_to_text: "es-US" });
  });

  it("gets one number and keeps it, unless the outcome is steered", async () => {
    const fresh = await service.signIn("+13125550143");
    await service.steer.refuseNextNumber("proxy_usage_not_allowed_error", "+13125550144");
    await service.steer.refuseNextNumber("voip_phone_error", "+13125550143");
    const acquire = () => service.api(fresh, "POST", "/numbers/acquire", {});
    expect((await acquire()).body).toMatchObject({ error: { code: "voip_phone_error" } });
    const { quendo_number } = (await acquire()).body;
    expect(quendo_number).toMatch(/^\+1\d{10}$/);
    expect((await acquire()).body).toEqual({ quendo_number });
  });

  it("is gone after deletion, and every old token and session says so", async () => {
    const { phoneNumber } = await service.steer.newUser();
    const leaving = await service.signIn(phoneNumber);
    const otherPhone = await service.openSession(phoneNumber);
    const askForSession = () =>
      fetch(`${service.address}/api/auth/get-session`, {
        headers: { Authorization: `Bearer ${otherPhone}` },
      });
    expect(await (await askForSession()).json()).toMatchObject({ user: { phoneNumber } });
    const reasons = { feedback: "Other", other_feedback: "Moving" };
    expect((await service.api(leaving, "DELETE", "/users/account", reasons)).status).toBe(200);
    expect(await service.api(leaving, "GET", "/users/me")).toMatchObject({
      status: 401,
      body: { error: { reason: "account_deleted" } },
    });
    expect(await (await askForSession()).json()).toMatchObject({ code: "ACCOUNT_DELETED" });
    expect((await me(await service.signIn(phoneNumber))).name).toBe("");
  });
});

describe("history", () => {
  it("deletes the chosen calls, and without a choice all", async () => {
    const { phoneNumber } = await service.steer.newUser();
    const own = await service.signIn(phoneNumber);
    const ids = async () =>
      (await service.api<RecentCallGroup[]>(own, "GET", "/calls/recent")).body.flatMap((group) =>
        group.calls.map((call) => call.call_sid),
      );
    const [first = "", ...others] = await ids();
    await service.api(own, "DELETE", "/calls/bulk", { call_sids: [first] });
    expect(await ids()).toEqual(others);
    await service.api(own, "DELETE", "/calls/bulk");
    expect(await ids()).toEqual([]);
  });

  it("has a voicemail's transcription only once it is written", async () => {
    const { id } = await service.steer.leaveVoicemail(SEED.user.phoneNumber, {
      from_number: "+19175550142",
      transcription_text: "Call me back.",
      pending_requests: 1,
    });
    const read = () => service.api(token, "GET", `/voicemails/transcription/${id}`);
    expect(await read()).toMatchObject({
      status: 404,
      body: { error: { code: "voicemail_transcription_in_progress_error" } },
    });
    expect((await read()).body).toEqual({
      transcription_status: "completed",
      transcription_text: "Call me back.",
    });
  });

  it("plays recordings from any point", async () => {
    const { body } = await service.api<{ recording_url: string }>(
      token,
      "GET",
      "/voicemails/recording/recording-1",
    );
    const part = await fetch(body.recording_url, { headers: { Range: "bytes=8-11" } });
    expect([part.status, await part.text()]).toEqual([206, "WAVE"]);
  });
});
