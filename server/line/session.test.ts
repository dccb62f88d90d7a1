import { expect, it, vi } from "vitest";
import type { WebSocket } from "ws";
import { Session } from "./session";

it("takes a phone for away that answers no sign of life, until it is heard", () => {
  const session = new Session(0, vi.fn());
  session.attach({ send: vi.fn() } as unknown as WebSocket, 0);
  const beats = (times: number) => Array.from({ length: times }, () => session.beat(true));
  beats(1);
  session.hear({ heard: 0 });
  expect(beats(4)).toEqual([false, false, true, false]);
  expect(session.isConnected).toBe(false);
  session.hear({ heard: 0 });
  expect(session.isConnected).toBe(true);
});

it("listens no longer to a phone that asks without end and confirms nothing", () => {
  const session = new Session(0, ({ id }) => ({ id }));
  const socket = { send: vi.fn(), terminate: vi.fn() } as unknown as WebSocket;
  const ask = (from: number) => () => {
    for (let id = from; id < from + 20_000; id++) session.hear({ id, method: "check", params: null });
  };
  expect(ask(1)).toThrow();
  expect(() => session.attach(socket, 0)).toThrow();
  session.attach(socket, 10_000);
  session.hear({ id: 30_000, method: "check", params: null });
});
