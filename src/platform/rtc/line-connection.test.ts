import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { LineConnection } from "./line-connection";
import { LINE_UNAUTHORIZED } from "./line-protocol";

const sockets: Socket[] = [];

class Socket {
  readyState = 1;
  onopen = (): void => {};
  onmessage = (_event: { data: string }): void => {};
  onclose = (_event: { code: number }): void => {};
  close = vi.fn();
  send = vi.fn();
  constructor(
    _url: string,
    readonly protocols: string[],
  ) {
    sockets.push(this);
  }
}

const handlers = { onOpen: vi.fn(), onEvent: vi.fn(), onLost: vi.fn(), onGivenUp: vi.fn(), report: vi.fn() };
const tokens = () => sockets.map(({ protocols }) => protocols.join());
/** The service answers what was asked last of that kind. */
function answer(socket: Socket | undefined, method: string, n: number, result?: string): void {
  const requests = sockets.flatMap(({ send }) => send.mock.calls.map(([text]) => JSON.parse(text)));
  const id = requests.findLast((request) => request.method === method)?.id;
  socket?.onmessage({ data: JSON.stringify({ n, id, result }) });
}
const accept = () => sockets.at(-1)?.onmessage({ data: JSON.stringify({ ready: "session" }) });

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("WebSocket", Socket);
  sockets.length = 0;
  vi.clearAllMocks();
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

it("opens each time with a token of that moment, and waits while there is none", async () => {
  const getToken = vi.fn<() => Promise<string | undefined>>().mockResolvedValueOnce("morning");
  const line = new LineConnection("ws://line", handlers);
  line.setTokenSource(getToken);
  await vi.advanceTimersByTimeAsync(0);
  accept();

  getToken.mockResolvedValueOnce(undefined).mockResolvedValue("noon");
  sockets[0]?.onclose({ code: 1006 });
  expect(handlers.onLost).toHaveBeenCalledOnce();
  await vi.advanceTimersByTimeAsync(3000);
  accept();
  expect(tokens()).toEqual(["Bearer_morning", "Bearer_noon"]);
  expect(handlers.onOpen.mock.calls).toEqual([[false], [true]]);
  expect(handlers.onGivenUp).not.toHaveBeenCalled();
});

it("ends the calls when a new token is refused, too, but goes on asking to be let in", async () => {
  const line = new LineConnection("ws://line", handlers);
  const getToken = vi.fn(async (wasRefused: boolean) => (wasRefused ? "new" : "aged"));
  line.setTokenSource(getToken);
  await vi.advanceTimersByTimeAsync(0);
  sockets[0]?.onclose({ code: LINE_UNAUTHORIZED });
  await vi.advanceTimersByTimeAsync(1500);
  expect(handlers.onGivenUp).not.toHaveBeenCalled();
  sockets[1]?.onclose({ code: LINE_UNAUTHORIZED });
  expect(handlers.onGivenUp).toHaveBeenCalledOnce();
  expect(handlers.report.mock.calls).toEqual([
    ["line opening", undefined],
    ["line given up", { code: LINE_UNAUTHORIZED }],
  ]);
  await vi.advanceTimersByTimeAsync(16_000);
  expect(tokens()).toEqual(["Bearer_aged", "Bearer_new", "Bearer_new"]);

  line.setTokenSource(null);
  sockets[2]?.onclose({ code: 1000 });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(sockets).toHaveLength(3);
});

it("takes a socket that answers nothing for dead, and asks again over the next one", async () => {
  const line = new LineConnection("ws://line", handlers);
  line.setTokenSource(async () => "token");
  await vi.advanceTimersByTimeAsync(0);
  accept();
  const ended = line.request("end", { callId: "call-1" });
  await vi.advanceTimersByTimeAsync(3000);
  expect(sockets).toHaveLength(2);
  sockets[1]?.onopen();
  expect(sockets[1]?.send.mock.lastCall).toEqual(sockets[0]?.send.mock.lastCall);
  accept();
  answer(sockets[1], "end", 1, "over");
  await expect(ended).resolves.toBe("over");
});

it("goes on with a socket that was only slow, and asks there what it couldn't meanwhile", async () => {
  const line = new LineConnection("ws://line", handlers);
  line.setTokenSource(async () => "token");
  await vi.advanceTimersByTimeAsync(0);
  accept();
  const ended = line.request("end", { callId: "call-1" });
  await vi.advanceTimersByTimeAsync(3000);
  const [slow, next] = sockets;
  Object.assign(next ?? {}, { readyState: 0 });
  const asked = line.request("code", { code: "*21#" });
  expect(slow?.send.mock.calls.join()).not.toContain("*21#");

  answer(slow, "end", 1);
  await ended;
  expect(slow?.send.mock.calls.join()).toContain("*21#");
  answer(slow, "code", 2, "done");
  await expect(asked).resolves.toBe("done");
  expect(next?.close).toHaveBeenCalled();
  expect(handlers.onOpen.mock.calls).toEqual([[false], [true]]);
});
