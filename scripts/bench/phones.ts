// Many phones in a process of their own: they call, and count the words that come late.
import { randomUUID } from "node:crypto";
import { WebSocket } from "ws";
import { LINE_PROTOCOL_PREFIX, type LineMethod } from "#/src/platform/rtc/line-protocol";
import { WORD_MS } from "../../server/line/far-end";

/** More calls, each with a token of its user, or the question what was heard since the last order. */
export type Order = { line: string; tokens: string[] } | "count";

export interface Heard {
  words: number;
  late: number;
}

/** A word that is later than this is noticed by its reader. */
const LATE_MS = 300;
const TALK = "So we took the early train to the coast. ".repeat(240);

let heard: Heard = { words: 0, late: 0 };

/** Starts a call, and resolves once its other side talks. It goes on for longer than any measurement. */
const call = (line: string, token: string) =>
  new Promise<void>((resolve, reject) => {
    const socket = new WebSocket(line, [LINE_PROTOCOL_PREFIX + token]);
    let requests = 0;
    const ask = (method: LineMethod, params: object) =>
      socket.send(JSON.stringify({ id: ++requests, method, params }));
    let confirmed = 0;
    let segment = "";
    let lastWord = 0;
    socket.on("error", reject);
    socket.on("open", () => {
      socket.send(JSON.stringify({ line: randomUUID(), heard: 0 }));
      ask("steer", { do: "quiet", on: true });
      ask("start", { callId: randomUUID(), to: "+19175550142" });
    });
    socket.on("message", (message) => {
      const { n, ping, event, data } = JSON.parse(String(message));
      confirmed = n ?? confirmed;
      if (ping) socket.send(JSON.stringify({ heard: confirmed }));
      if (event === "state" && data.state === "connected") {
        ask("steer", { do: "say", text: TALK });
        resolve();
      }
      if (event !== "caption") return;
      const now = performance.now();
      if (data.segment.segmentId === segment) {
        heard.words += 1;
        if (now - lastWord - WORD_MS >= LATE_MS) heard.late += 1;
      }
      segment = data.segment.segmentId;
      lastWord = now;
    });
  });

process.on("message", async (order: Order) => {
  if (order !== "count") await Promise.all(order.tokens.map((token) => call(order.line, token)));
  process.send?.(heard);
  heard = { words: 0, late: 0 };
});
