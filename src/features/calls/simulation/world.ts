import type { WebSocket } from "ws";
import { oneOf, Story, VirtualTime } from "#/harness/stories";
import { type End, type ServiceSocket, VirtualNetwork } from "#/harness/virtual-network";
import type { Service } from "#/server/api/context";
import type { Call } from "#/server/line/call";
import { Lines } from "#/server/line/lines";
import type { CallMessageRow, CallRow } from "#/src/db/schema";
import { createHoldControls } from "../screen/controller/use-call-hold";

export const HELP = "911";
const FRIENDS = ["+19175550142", "+13475550121", "+12125550123"];

export const friend = (who: number): string => oneOf(FRIENDS, who);
/** Half of the time, the number is 911. */
export const friendOrHelp = (who: number): string => (who < 0.5 ? HELP : friend(2 * who - 1));

/** Within this time the phone notices that its connection is lost, and opens another. */
const BACK_MS = 8000;

export let world: World;

/** In the background, Android runs the app's timers only while its notification of a call is shown. */
export const time = new VirtualTime<End>(
  ({ owner, isTimer }) => owner !== "phone" || !isTimer || !world.isBehind || world.hasCallNotice,
);

/** Everything around the app in one story, and what its user wants. */
export class World {
  readonly story: Story;
  readonly network: VirtualNetwork;
  lines = new Lines({ pushes: { send: () => true } } as unknown as Service);
  /** The calls of the service, also those that are over. */
  readonly served = new Map<string, Call>();
  /** The backend answers in time, late, with a failure or not at all. */
  backend: "good" | "slow" | "failing" | "silent" = "good";
  /** The lines of each call in the phone's database. */
  readonly saved = new Map<string, Map<string, CallMessageRow>>();
  /** The app is behind another one. */
  isBehind = false;
  hasCallNotice = false;
  /** The buttons of the phone's own question, which lies above everything else. */
  alert: Record<string, () => void> | undefined;

  readonly hold = createHoldControls();
  /** Whom the user has hung up on or declined: the ids of calls, and the numbers of attempts to call. */
  readonly letGo = new Set<string | number | null>();
  /** The line refuses to resume a call. */
  mayStayOnHold = false;
  /** The user has called 911 and still waits for it. */
  wantsHelp = false;

  constructor(seed: number) {
    this.story = new Story(seed, time);
    this.network = new VirtualNetwork(time, this.story.chance, (socket) => this.answer(socket));
  }

  startServiceAnew(): void {
    this.story.forgive(BACK_MS);
    this.lines.close();
    for (const { service } of this.network.sockets) service.terminate();
    this.lines = new Lines({ pushes: { send: () => true } } as unknown as Service);
  }

  bringNetworkBack(): void {
    this.network.isAway = false;
    this.story.forgive(BACK_MS);
  }

  private answer(socket: ServiceSocket): void {
    socket.open();
    this.lines.join("casey", socket as unknown as WebSocket);
  }
}

export function createWorld(seed: number): World {
  time.drop();
  time.clockErrorMs = 0;
  world = new World(seed);
  return world;
}

const late = (ms: number): Promise<void> =>
  new Promise((done) => time.after(ms * world.story.chance(), done, "phone"));

export async function askBackend<Answer>(answer: Answer): Promise<Answer> {
  const { backend } = world;
  await late(backend === "slow" ? 8000 : 500);
  if (backend === "silent") await new Promise(() => {});
  if (backend === "failing") throw new Error("The backend fails");
  return answer;
}

export async function saveTranscript({ uid }: CallRow, rows: CallMessageRow[], dropped: string[] = []) {
  const transcript = world.saved.get(uid) ?? new Map<string, CallMessageRow>();
  for (const each of dropped) transcript.delete(each);
  for (const row of rows) transcript.set(row.uid, row);
  world.saved.set(uid, transcript);
  await late(100);
}

/** Makes the other side of a call do something. */
export function steer(action: Parameters<Lines["steer"]>[1]): void {
  const act = () => {
    try {
      world.lines.steer("casey", action);
    } catch {
      // There is no call.
    }
  };
  time.after(0, act, "service");
}

export const nameOf = (callId: string): string =>
  `${world.served.get(callId)?.options.number ?? "nobody"} (${callId.slice(0, 3)})`;
