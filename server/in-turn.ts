import type { IncomingMessage, RequestListener } from "node:http";
import type { Socket } from "node:net";

/** So long requests are worked at in a row. Then it is the turn of calls. */
const MOST_MS = 20;
/** The next request may come in the moment in which an answer ends. */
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
      // The piece is worked at meanwhile.
      await undefined;
      if (performance.now() - since < MOST_MS) continue;
      await new Promise(setImmediate);
      since = performance.now();
    }
  isWorking = false;
}

/**
 * Awaited before each piece of work, or a thousand requests that come together would stop all calls. One asker after
 * the other has a turn, however much one of them wants.
 */
export function turn(asker = ""): Promise<void> {
  return new Promise((go) => {
    const pieces = waiting.get(asker);
    if (pieces) pieces.push(go);
    else waiting.set(asker, [go]);
    if (!isWorking) void work();
  });
}

/** Who asks a thousand times in one breath would be answered before everybody else. No browser, phone or proxy does. */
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
