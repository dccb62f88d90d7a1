import type { Server } from "node:http";
import { type WebSocket, WebSocketServer } from "ws";
import { admit } from "./api/context";
import type { ServiceWithLines } from "./line/lines";
import { isSignedIn, tellSessionEnds } from "./sessions";

/** A browser can't send a header with a socket, so the token travels as the offered subprotocol. */
const PREFIX = "Bearer_";
const UNAUTHORIZED = 4401;
const TRY_LATER = 1013;
const MOST_BYTES = 256 * 1024;
/** Many proxies close a connection that is silent for a minute. */
const BEAT_MS = 50_000;
/** Answers that a client doesn't read stay in the memory, so its socket is closed when there are more. */
const MOST_UNREAD_BYTES = 1024 * 1024;
/** More than the phones and browser tabs of any user. */
const MOST_SOCKETS = 100;

type Join = (profileId: string, socket: WebSocket) => void;

/** Closes the socket if the phone has vanished, which shows in unanswered pings, or doesn't read what it is sent. */
function watch(socket: WebSocket, leaveIfSignedOut: () => void): void {
  let isThere = true;
  socket.on("pong", () => {
    isThere = true;
  });
  const hearsNothing = () => socket.bufferedAmount > MOST_UNREAD_BYTES;
  socket.on("message", () => hearsNothing() && socket.terminate());
  const beat = setInterval(() => {
    if (!isThere || hearsNothing()) return socket.terminate();
    leaveIfSignedOut();
    isThere = false;
    socket.ping();
  }, BEAT_MS);
  socket.on("close", () => clearInterval(beat));
}

export function acceptSockets(server: Server, service: ServiceWithLines): () => void {
  const { db, heartbeat, lines } = service;
  const sessionEnds = tellSessionEnds(db);
  const paths: Record<string, Join> = {
    "/ws": (profileId, socket) => heartbeat.join(profileId, socket),
    "/line": (profileId, socket) => lines.join(profileId, socket),
  };
  const sockets = new WebSocketServer({
    noServer: true,
    maxPayload: MOST_BYTES,
    // Handles one message at a time, so that a phone that sends many doesn't hold up the others.
    allowSynchronousEvents: false,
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
    const admitted = await admit(service, token).catch(() => undefined);
    // Refused only after the handshake: a browser hides every earlier answer from the page.
    sockets.handleUpgrade(request, stream, head, (socket) => {
      // Without a listener for errors, a client that sends nonsense would end the service.
      socket.on("error", () => socket.terminate());
      if (!admitted) return socket.close(UNAUTHORIZED, "The token isn't accepted");
      const { profile, sessionId } = admitted;
      if (sessionEnds.listenerCount(profile.auth_id) >= MOST_SOCKETS) return socket.close(TRY_LATER);
      join(profile.id, socket);
      const leaveIfSignedOut = () => {
        // A session that ends must not cut off a call. The next beat after the call closes the socket.
        if (isSignedIn(db, sessionId) || lines.isOnCall(profile.id)) return;
        socket.close(UNAUTHORIZED, "The session has ended");
      };
      watch(socket, leaveIfSignedOut);
      sessionEnds.on(profile.auth_id, leaveIfSignedOut);
      socket.on("close", () => sessionEnds.off(profile.auth_id, leaveIfSignedOut));
    });
  });
  return () => {
    for (const socket of sockets.clients) socket.terminate();
    sockets.close();
  };
}
