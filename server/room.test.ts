import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, it } from "vitest";
import { saveCall } from "./api/calls";
import { addRecords, readRecords } from "./records";
import { startService } from "./service";

it("keeps the latest of all that somebody leaves without end, and which phones are blocked", async () => {
  const folder = mkdtempSync(join(tmpdir(), "mavu-room-"));
  const service = await startService({ port: 0, folder, development: true, say: () => {} });
  const { db } = service;
  const count = (table: string) => db.prepare(`SELECT count(*) FROM ${table}`).pluck().get();
  const [id, authId] = db.prepare<[], [string, string]>("SELECT id, auth_id FROM profile").raw().get() ?? [
    "",
  ];
  const addDevice = db.prepare("INSERT INTO device (device_uid, profile_id, blocked) VALUES (?, ?, ?)");
  const addSession = db.prepare(
    "INSERT INTO session (id, userId, token, expiresAt, createdAt, updatedAt) VALUES (@n, @authId, @n, '', '', '')",
  );
  for (let n = 0; n < 2100; n++) {
    const call = { call_sid: `call-${n}`, phone_number: "911", direction: "outbound-api" } as const;
    saveCall(db, id, { ...call, start_time: new Date().toISOString() });
    addRecords(db, "consent-email", [n], id);
    addDevice.run(`phone-${n}`, id, Number(n === 0));
    addSession.run({ n: `session-${n}`, authId });
  }
  expect(["call", "record", "device", "session"].map(count)).toEqual([2000, 100, 101, 100]);
  expect(readRecords(db, "consent-email").at(-1)).toBe(2099);
  await service.close();
  rmSync(folder, { recursive: true, force: true });
});
