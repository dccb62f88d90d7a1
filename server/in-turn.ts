import type { RequestListener } from "node:http";
import type { Socket } from "node:net";

/** The next request may come in the moment in which an answer ends. */
const MOST_UNANSWERED = 2;

/** Who asks a thousand times in one breath would be answered before everybody else. No browser, phone or proxy does. */
export function inTurn(answer: RequestListener): RequestListener {
  const unanswered = new WeakMap<Socket, number>();
  return (request, response) => {
    const { socket } = request;
    const count = (change: number) => {
      const sum = (unanswered.get(socket) ?? 0) + change;
      unanswered.set(socket, sum);
      return sum;
    };
    if (count(1) > MOST_UNANSWERED) return socket.destroy();
    response.once("close", () => count(-1));
    return answer(request, response);
  };
}
