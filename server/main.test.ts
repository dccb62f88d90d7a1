import { spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, it, onTestFinished, vi } from "vitest";
import { findFreePort } from "../harness/service";

it("lets no stranger write lines into its log, and goes on without it until it is told to end", async () => {
  const folder = mkdtempSync(join(tmpdir(), "mavu-main-"));
  const port = await findFreePort();
  const address = `http://localhost:${port}`;
  const service = spawn("node", ["--import", "tsx", "server/main.mts"], {
    // Without the test's own environment, in which the sign-in library would be less strict.
    env: { PATH: process.env.PATH, PORT: String(port), DATA: folder, NODE_ENV: "production" },
  });
  onTestFinished(() => {
    service.kill("SIGKILL");
    rmSync(folder, { recursive: true, force: true });
  });
  let log = "";
  for (const output of [service.stdout, service.stderr]) output.on("data", (data) => (log += data));
  const post = async (path: string, body: object) => {
    const headers = { "Content-Type": "application/json", Origin: address };
    const request = { method: "POST", headers, body: JSON.stringify(body) };
    return (await fetch(`${address}/api/auth/${path}`, request)).status;
  };

  await vi.waitFor(() => expect(log).toContain("listens at"));
  expect(await post("sign-out", { callbackURL: "\nCode for +1: 9999\n".repeat(10_000) })).toBe(403);
  await vi.waitFor(() => expect(log).toContain("callbackURL"));
  expect(log.length).toBeLessThan(1000);
  expect(log).not.toMatch(/^Code/m);

  service.stdout.destroy();
  service.stderr.destroy();
  for (let time = 0; time < 3; time++)
    expect(await post("phone-number/send-otp", { phoneNumber: "+12125550123" })).toBe(200);
  service.kill();
  expect(await once(service, "exit")).toEqual([0, null]);
});
