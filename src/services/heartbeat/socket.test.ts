import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createHeartbeatWebSocket, type HeartbeatMessage, type HeartbeatOptions } from "./socket";

class FakeSocket {
  static all: FakeSocket[] = [];
  readyState = 0;
  sent: string[] = [];
  onopen: (() => void) | null = null;
  onclose: ((event: { code: number; reason: string }) => void) | null = null;
  onmessage: ((event: { data: string }) => void) | null = null;
  close = vi.fn();

  constructor(
    readonly url: string,
    readonly protocols: string[],
  ) {
    FakeSocket.all.push(this);
  }

  send(text: string) {
    this.sent.push(JSON.parse(text).id);
  }
  open() {
    this.readyState = 1;
    this.onopen?.();
  }
  drop(code: number) {
    this.readyState = 3;
    this.onclose?.({ code, reason: "" });
  }
}

const message = (id: string): HeartbeatMessage => ({ id, type: "event", time: "", event: "test" });
const latest = () => FakeSocket.all.at(-1) as FakeSocket;
const settle = () => vi.advanceTimersByTimeAsync(0);

function create(options: Partial<HeartbeatOptions> = {}) {
  const logger = { debug: vi.fn(), info: vi.fn(), warn: vi.fn(), error: vi.fn() };
  const client = createHeartbeatWebSocket({
    url: "wss://service.example/ws",
    getToken: async () => "jwt",
    WebSocket: FakeSocket as unknown as HeartbeatOptions["WebSocket"],
    getInitMessage: () => message("init"),
    logger,
    ...options,
  });
  return { client, logger };
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Math, "random").mockReturnValue(0.5);
  FakeSocket.all = [];
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe("connecting", () => {
  it("opens one socket, introduces itself, then sends what waited, without the oldest beyond the limit", async () => {
    const { client } = create({ maxQueueSize: 2 });
    for (const id of ["a", "b", "c"]) client.send(message(id));
    void client.connect();
    void client.connect();
    await settle();
    expect(FakeSocket.all).toHaveLength(1);
    expect(latest().protocols).toEqual(["Bearer_jwt"]);
    latest().open();
    client.send(message("d"));
    expect(latest().sent).toEqual(["init", "b", "c", "d"]);
    expect(client.getState()).toBe("connected");
  });

  it("opens nothing when told to stop while the token is fetched", async () => {
    const { client } = create();
    void client.connect();
    client.disconnect();
    await vi.advanceTimersByTimeAsync(120_000);
    expect(FakeSocket.all).toHaveLength(0);
    expect(client.getState()).toBe("disconnected");
  });

  it("tries again later when there is no token yet", async () => {
    const getToken = vi.fn(async () => (getToken.mock.calls.length < 3 ? undefined : "jwt"));
    const { client } = create({ getToken });
    await client.connect();
    expect(client.getState()).toBe("disconnected");
    await vi.advanceTimersByTimeAsync(60_000);
    expect(FakeSocket.all).toHaveLength(1);
  });
});

describe("a lost connection", () => {
  it("comes back with growing waits, which an open socket makes short again", async () => {
    const { client } = create();
    await client.connect();
    for (const wait of [100, 200, 400]) {
      const { length } = FakeSocket.all;
      latest().drop(1006);
      await vi.advanceTimersByTimeAsync(wait - 1);
      expect(FakeSocket.all).toHaveLength(length);
      await vi.advanceTimersByTimeAsync(1);
      expect(FakeSocket.all).toHaveLength(length + 1);
    }
    latest().open();
    latest().drop(1006);
    await vi.advanceTimersByTimeAsync(100);
    expect(FakeSocket.all).toHaveLength(5);
  });

  it("stays away after a normal close or its own disconnect", async () => {
    const { client } = create();
    await client.connect();
    latest().open();
    latest().drop(1000);
    await vi.advanceTimersByTimeAsync(120_000);
    await client.connect();
    latest().open();
    client.disconnect();
    expect(latest().close).toHaveBeenCalledWith(1000);
    await vi.advanceTimersByTimeAsync(120_000);
    expect(FakeSocket.all).toHaveLength(2);
  });

  it("ignores a socket that has been replaced", async () => {
    const { client } = create();
    await client.connect();
    const [old] = FakeSocket.all;
    await client.reconnect();
    latest().open();
    old?.drop(1006);
    expect(client.getState()).toBe("connected");
  });
});

it("hands an event to each of its handlers, whatever the others do, and drops what it can't read", async () => {
  const { client, logger } = create();
  await client.connect();
  latest().open();
  const heard = vi.fn();
  client.on("test", () => {
    throw new Error("broken");
  });
  const stop = client.on("test", heard);
  const receive = (data: string) => latest().onmessage?.({ data });

  receive(JSON.stringify({ ...message("1"), data: 7 }));
  expect(heard).toHaveBeenCalledExactlyOnceWith(7, expect.objectContaining({ id: "1" }));
  receive("{}");
  receive("not JSON");
  stop();
  receive(JSON.stringify(message("2")));
  expect(heard).toHaveBeenCalledOnce();
  expect(logger.warn.mock.lastCall?.[0]).toBe("invalid message format:");
  expect(logger.error.mock.calls.map(([text]) => text)).toEqual([
    "handler error for test:",
    "failed to parse message:",
    "handler error for test:",
  ]);
});
