/*
 * Plays the phone inside a vitest process and writes the median CPU times of its starts to
 * `TIMES_FILE`, where the process that ran this test reads them. Each start launches the app over
 * one shared storage; `aroundLayout` notes when a text is first drawn and books the cost of the
 * layout itself under `others`, which `used` takes off again. One start runs ahead of the measured
 * ones and its times are dropped. With a user, a start also waits for a contact's name and
 * measures a return from the background.
 */
import { writeFileSync } from "node:fs";
import { test } from "vitest";
import { createUser, openSession } from "#/harness/session";
import { wait } from "#/packages/core/wait";
import { launch } from "#/tests/phone/launch";
import { textsOf, type ViewNode } from "#/tests/phone/screen";
import { createStorage } from "#/tests/phone/storage";
import { median } from "../times";
import type { Times } from ".";

const { TIMES_FILE = "", WITH_USER } = process.env;
/** An empty app starts in some ten milliseconds, which only many starts tell exactly. */
const STARTS = WITH_USER ? 3 : 30;
const CONTACTS = 5000;
/** The local service puts a call from this number into every new user's history. */
const CALLER = { givenName: "Maya", familyName: "Torres", number: "(917) 555-0142" };
const REST_MS = 4000;

/** CPU time for playing the phone itself, which isn't the app's. */
let others = 0;
/**
 * `cpuUsage` counts microseconds: 1,500,000 of user time and 250,000 of system time make 1750 ms.
 */
const total = () => {
  const { user, system } = process.cpuUsage();
  return (user + system) / 1000;
};
const used = () => total() - others;

/** When each text was first drawn. */
const drawn = new Map<string, number>();
/**
 * Texts are stamped before `lay` runs, on the same scale as `used`. With `before` at 500 and
 * `others` at 120 a new text gets 380; if the total is 530 afterwards, `others` becomes 150 and
 * `used` still says 380.
 */
function aroundLayout<Result>(lay: () => Result, views: ViewNode[]): Result {
  const before = total();
  for (const text of textsOf(views)) if (!drawn.has(text)) drawn.set(text, before - others);
  const moved = lay();
  others += total() - before;
  return moved;
}

const storage = createStorage();

async function moveIn(): Promise<void> {
  const values = new Map(Object.entries(await openSession(await createUser())));
  storage.keyValue.set("mavu.auth.session", { values });
  for (const name of ["RECORD_AUDIO", "READ_CONTACTS", "POST_NOTIFICATIONS"])
    storage.granted.add(`android.permission.${name}`);
  // `CONTACTS` must be even: the caller sits at index 2500, and half of an odd number would match
  // no index, so the awaited name would never appear.
  storage.people = Array.from({ length: CONTACTS }, (_, index) => {
    const { number, ...name } =
      index === CONTACTS / 2
        ? CALLER
        : { givenName: "Ann", familyName: `No ${index}`, number: `+1646${String(2_000_000 + index)}` };
    return { id: String(index), ...name, phones: [{ id: `${index}-1`, label: "mobile", number }] };
  });
}

/**
 * Polling every 50 ms doesn't blur the result, as the time returned is the one stored at drawing.
 */
async function firstDrawn(isMeant: (text: string) => boolean): Promise<number> {
  for (const end = Date.now() + 60_000; Date.now() < end; await wait(50))
    for (const [text, at] of drawn) if (isMeant(text)) return at;
  throw new Error(`Not on the screen, only: ${[...drawn.keys()].join(" | ")}`);
}

async function start(): Promise<Times> {
  // Texts left from the start before would otherwise be found at once, with their old times.
  drawn.clear();
  const begin = used();
  const app = await launch({ storage, aroundLayout, ringer: { isSilent: true, isBuzzing: false } });
  const times = { firstScreen: (await firstDrawn(() => true)) - begin, names: 0, comingBack: 0 };
  if (WITH_USER) {
    times.names = (await firstDrawn((text) => text.startsWith(CALLER.givenName))) - begin;
    // Work still running from the start must settle first, or it would count as coming back.
    await wait(REST_MS);
    const back = used();
    app.emit("appStateDidChange", { app_state: "background" });
    app.emit("appStateDidChange", { app_state: "active" });
    await wait(REST_MS);
    times.comingBack = used() - back;
  }
  app.kill();
  return times;
}

test("starts", async () => {
  if (WITH_USER) await moveIn();
  // The first start fills the app's caches and stores.
  await start();
  const starts: Times[] = [];
  for (let run = 0; run < STARTS; run++) starts.push(await start());
  const usual = (figure: keyof Times) => median(starts.map((times) => times[figure]));
  const times: Times = {
    firstScreen: usual("firstScreen"),
    names: usual("names"),
    comingBack: usual("comingBack"),
  };
  writeFileSync(TIMES_FILE, JSON.stringify(times));
}, 600_000);
