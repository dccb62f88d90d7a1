import { type ChildProcess, fork } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";
import { createUser, openSession } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { untilAnswers } from "../machine.mjs";
import type { Heard, Order } from "./phones";
import type { Row } from "./times";

const STEP = 500;
const CALLS_OF_USER = 25;
const MOST = 10_000;
/** Phones in a single process would notice words too late themselves. */
const PROCESSES_OF_PHONES = 3;
const LISTEN_MS = 5000;
/** The limit of the measurement. Any machine carries so many calls; a busy one has carried 2,500. */
const LEAST = 1000;

async function order(phones: ChildProcess, what: Order): Promise<Heard> {
  phones.send(what);
  const [heard] = await once(phones, "message");
  return heard;
}

async function newToken(address: string): Promise<string> {
  const { "mavu-auth_bearer_session_token": session } = await openSession(await createUser());
  const headers = { Authorization: `Bearer ${session}` };
  return (await (await fetch(`${address}/api/auth/token`, { headers })).json()).token;
}

/** How many captioned calls one process of the service carries while 99 of 100 words are in time. */
export async function measureManyCalls(address: string): Promise<Row> {
  const folder = mkdtempSync(path.join(tmpdir(), "mavu-bench-"));
  const service = fork(path.join(__dirname, "../../server/main.mts"), {
    env: { ...process.env, PORT: new URL(address).port, DATA: folder },
    stdio: ["ignore", "ignore", "inherit", "ipc"],
  });
  const phones = Array.from({ length: PROCESSES_OF_PHONES }, () => fork(path.join(__dirname, "phones.ts")));
  try {
    await untilAnswers(address);
    const line = `${address.replace("http", "ws")}/line`;
    let carried = 0;
    for (let calls = STEP; calls <= MOST; calls += STEP) {
      const users = await Promise.all(Array.from({ length: STEP / CALLS_OF_USER }, () => newToken(address)));
      const tokens = users.flatMap((token) => Array<string>(CALLS_OF_USER).fill(token));
      const next = phones[(calls / STEP) % phones.length];
      if (next) await order(next, { line, tokens });
      await Promise.all(phones.map((each) => order(each, "count")));
      await wait(LISTEN_MS);
      const heard = await Promise.all(phones.map((each) => order(each, "count")));
      const sum = (name: keyof Heard) => heard.reduce((total, each) => total + each[name], 0);
      if (sum("late") > sum("words") / 100) break;
      carried = calls;
    }
    return {
      name: "captioned calls that one process carries, words less than 300 ms late",
      usual: `${carried} calls`,
      limit: `≥ ${LEAST}`,
      isBeyond: carried < LEAST,
    };
  } finally {
    for (const each of [...phones, service]) each.kill();
    await once(service, "exit");
    rmSync(folder, { recursive: true, force: true });
  }
}
