import type { RequestListener } from "node:http";
import type { Socket } from "node:net";

/** So long requests are worked at in a row. Then it is the turn of calls. */
const MOST_MS = 20;
/** The next request may come in the moment in which an answer ends. */
const MOST_UNANSWERED = 2;

let latest = Promise.resolve();
let since = 0;

/** Awaited before each piece of work, or a thousand requests that come together would stop all calls. */
export function turn(): Promise<void> {
  latest = latest.then(async () => {
    if (performance.now() - since < MOST_MS) return;
    await new Promise(setImmediate);
    since = performance.now();
  });
  return latest;
}

/** Who asks a thousand times in one breath would be answered before everybody else. No browser, phone or proxy does. */
export function inTurn(answer: RequestListener): RequestListener {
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
    await turn();
    return answer(request, response);
  };
}
