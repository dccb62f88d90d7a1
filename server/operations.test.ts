import { readdirSync, readFileSync, statSync } from "node:fs";
import { join } from "node:path";
import { afterAll, beforeAll, describe, expect, it } from "vitest";
import { createMavuClient } from "#/src/api/client";
import * as operations from "#/src/api/operations";
import { startTestService, type TestService } from "./testing";

let service: TestService;
let token: string;

beforeAll(async () => {
  service = await startTestService();
  token = await service.signIn((await service.steer.newUser()).phoneNumber);
});
afterAll(() => service.close());

const ignore = () => {};
const silent = { debug: ignore, info: ignore, warn: ignore, error: ignore };
type Answer = { response?: Response; error?: unknown };
const { deleteAccount, ...others } = operations;

describe("the app's client", () => {
  // The account goes last, since nothing works without it.
  it.each(Object.entries({ ...others, deleteAccount }))(
    "is answered when it calls %s",
    async (_name, operation) => {
      const client = createMavuClient({
        baseUrl: `${service.address}/api/v1`,
        auth: () => Promise.resolve(token),
        logger: silent,
      });
      const call = operation as (options: object) => Promise<Answer>;
      const { response, error } = await call({
        client,
        path: { id: "x", method: "x", request_id: "x" },
      });
      const { code } = (error ?? {}) as { code?: string };
      expect(code).not.toBe("not_found_error");
      expect(response?.status === 501 || (response?.status ?? 500) < 500).toBe(true);
    },
  );

  it("carries a former install's device over to a session of today", async () => {
    const own = await service.signIn((await service.steer.newUser()).phoneNumber);
    const device = { device_uid: "phone-1", name: "Phone", system: "android", fcm_token: "push-1" };
    await service.api(own, "PUT", "/devices", device);
    const migrate = (device_token: string) =>
      service.api<{ token: string }>("", "POST", "/auth/migrate-provider", {
        device_token,
        token_type: "fcm",
      });
    expect((await migrate("push-2")).status).toBe(401);
    const { body } = await migrate("push-1");
    const answer = await fetch(`${service.address}/api/auth/token`, {
      headers: { Authorization: `Bearer ${body.token}` },
    });
    expect(answer.status).toBe(200);
  });

  it("leaves nothing behind of an account that it deletes, in a file that only its owner reads", async () => {
    const { phoneNumber } = await service.steer.newUser("Zebulon Quist");
    const own = await service.signIn(phoneNumber);
    const secret = "Zebulon@mail.example";
    const address = {
      formatted_address: secret,
      city: "Zebulon",
      street_name: "Zebulon",
      street_number: "1",
    };
    const place = { country: "US", zip_code: "1", state: "MA", latitude: 1, longitude: 1 };
    const form = { form_id: "form-ip-cts" };
    for (const [method, path, body] of [
      ["PATCH", "/users/me", { email: secret, campaign_name: secret }],
      ["PATCH", "/settings", { personal_dictionary: [secret], voicemail_greeting: secret }],
      ["PUT", "/user/address", { ...address, ...place }],
      ["PUT", "/contacts", { contacts: [{ phone_number: "+12125550111", name: secret }] }],
      ["PUT", "/devices", { device_uid: "phone-9", name: secret, system: "android", fcm_token: secret }],
      ["POST", "/compliance/consent", { ...form, signature_name: secret }],
      ["POST", "/compliance/consent/send/email", { ...form, email: secret }],
      ["POST", "/compliance/consent/send/paper", { ...form, mail_to: secret, address }],
    ] as const)
      expect((await service.api(own, method, path, body)).status, path).toBe(200);
    await service.post("/support/messages", { ticket: await service.ticketFor(own), text: secret });

    const kept = () =>
      readdirSync(service.folder)
        .map((file) => readFileSync(join(service.folder, file), "latin1"))
        .join();
    expect(kept()).toContain("Zebulon");
    expect((await service.api(own, "DELETE", "/users/account", {})).status).toBe(200);
    const left = kept();
    for (const trace of ["Zebulon", phoneNumber, phoneNumber.slice(1)]) expect(left).not.toContain(trace);
    expect(statSync(join(service.folder, "service.sqlite")).mode & 0o077).toBe(0);
  });

  it("leaves records of what needs no answer", async () => {
    const event = { event: "opened", provider: "intercom" };
    await service.post("/push-notifications/events", event);
    await service.post("/api/v1/analytics/batch", {
      batch: [{ name: "tap" }],
      sentAt: "2026-01-01T00:00:00.000Z",
    });
    expect(await service.steer.records("push-event")).toEqual([event]);
    expect(await service.steer.records("analytics")).toEqual([{ name: "tap" }]);
  });
});
