import { expect, it, vi } from "vitest";
import type { WebSocket } from "ws";
import { Session } from "./session";

it("gives a phone up that answers no sign of life", () => {
  const socket = { send: vi.fn(), terminate: vi.fn() };
  const session = new Session(0, vi.fn());
  session.attach(socket as unknown as WebSocket, 0);
  session.beat(true);
  session.hear({ heard: 0 });
  session.beat(true);
  session.beat(true);
  expect(socket.terminate).not.toHaveBeenCalled();
  session.beat(true);
  expect(socket.terminate).toHaveBeenCalledOnce();
});
