import type { Server } from "node:http";
import { type WebSocket, WebSocketServer } from "ws";
import { profileOfToken } from "./api/context";
import type { ServiceWithLines } from "./line/lines";

/** A browser can't send a header with a socket, so the token travels as the offered subprotocol. */
const PREFIX = "Bearer_";
const UNAUTHORIZED = 4401;
const MOST_BYTES = 256 * 1024;

type Join = (profileId: string, socket: WebSocket) => void;

export function acceptSockets(server: Server, service: ServiceWithLines): () => void {
  const paths: Record<string, Join> = {
    "/ws": (profileId, socket) => service.heartbeat.join(profileId, socket),
    "/line": (profileId, socket) => service.lines.join(profileId, socket),
  };
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: MOST_BYTES,
    handleProtocols: ([offered]) => offered ?? false,
  });
  server.on("upgrade", async (request, stream, head) => {
    stream.on("error", () => stream.destroy());
    const path = request.url?.replace(/\?.*/, "") ?? "";
    const join = Object.hasOwn(paths, path) ? paths[path] : undefined;
    if (!join) {
      stream.end("HTTP/1.1 404 Not Found\r\nConnection: close\r\n\r\n", () => stream.destroy());
      return;
    }
    const token = (request.headers["sec-websocket-protocol"] ?? "").replace(PREFIX, "");
    const profile = await profileOfToken(service, token).catch(() => undefined);
    // Refused only after the handshake: a browser hides every earlier answer from the page.
    sockets.handleUpgrade(request, stream, head, (socket) => {
      // What isn't a frame at all would end the service.
      socket.on("error", () => socket.terminate());
      if (profile) join(profile.id, socket);
      else socket.close(UNAUTHORIZED, "The token isn't accepted");
    });
  });
  return () => {
    for (const socket of sockets.clients) socket.terminate();
    sockets.close();
  };
}
