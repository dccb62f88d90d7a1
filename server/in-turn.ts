import type { IncomingMessage, RequestListener } from "node:http";
import type { Socket } from "node:net";

/** How long requests are handled without a pause for calls. */
const MOST_MS = 20;
/** For one connection. Not 1, since the next request may come just before the last answer has ended. */
const MOST_UNANSWERED = 2;

const waiting = new Map<string, (() => void)[]>();
let isWorking = false;
let since = 0;

async function work(): Promise<void> {
  isWorking = true;
  while (waiting.size > 0)
    for (const [asker, pieces] of waiting) {
      pieces.shift()?.();
      if (pieces.length === 0) waiting.delete(asker);
      // Here the work that was waiting for its turn is done.
      await undefined;
      if (performance.now() - since < MOST_MS) continue;
      await new Promise(setImmediate);
      since = performance.now();
    }
  isWorking = false;
}

/**
 * Await this before each piece of work. Otherwise, a thousand requests at the same time would hold up all calls. Askers
 * take turns, so that one with many requests doesn't hold up the others.
 */
export function turn(asker = ""): Promise<void> {
  return new Promise((go) => {
    const pieces = waiting.get(asker);
    if (pieces) pieces.push(go);
    else waiting.set(asker, [go]);
    if (!isWorking) void work();
  });
}

/**
 * Closes connections that send many requests without waiting for the answers: they would be served before everybody
 * else. No browser, phone or proxy does this.
 */
export function inTurn(
  answer: RequestListener,
  askerOf: (request: IncomingMessage) => string,
): RequestListener {
  const unanswered = new WeakMap<Socket, number>();
  return async (request, response) => {
    const { socket } = request;
    const count = (change: number) => {
      const sum = (unanswered.get(socket) ?? 0) + change;
      unanswered.set(socket, sum);
      return sum;
    };
    if (count(1) > MOST_UNANSWERED) return socket.destroy();
    response.once("close", () => count(-1));
    await turn(askerOf(request));
    return answer(request, response);
  };
}
