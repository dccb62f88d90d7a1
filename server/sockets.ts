import type { Server } from "node:http";
import { type WebSocket, WebSocketServer } from "ws";
import { profileOfToken, type Service } from "./api/context";
import type { Profile } from "./profiles";

/** Browsers can't send a header with a socket, so the token travels as the offered subprotocol. */
const PREFIX = "Bearer_";

export function acceptSockets(server: Server, service: Service): () => void {
  const joined: Record<string, (profile: Profile, socket: WebSocket) => void> = {
    "/ws": (profile, socket) => service.heartbeat.join(profile.id, socket),
  };
  const sockets = new WebSocketServer({ noServer: true, handleProtocols: ([offered]) => offered ?? false });
  server.on("upgrade", async (request, stream, head) => {
    stream.on("error", () => stream.destroy());
    const join = joined[new URL(request.url ?? "/", service.url).pathname];
    const protocol = request.headers["sec-websocket-protocol"] ?? "";
    try {
      if (!join || !protocol.startsWith(PREFIX)) throw new Error("Nothing to join");
      const profile = await profileOfToken(service, protocol.slice(PREFIX.length));
      sockets.handleUpgrade(request, stream, head, (socket) => join(profile, socket));
    } catch {
      stream.end(`HTTP/1.1 ${join ? "401 Unauthorized" : "404 Not Found"}\r\nConnection: close\r\n\r\n`);
    }
  });
  return () => {
    for (const socket of sockets.clients) socket.terminate();
    sockets.close();
  };
}
