import { serveStatic } from "@hono/node-server/serve-static";
import { type Context, Hono } from "hono";
import { SERVICE_PROVIDERS } from "./data/service-providers";
import { LASTING_FOLDERS, precompress } from "./precompress";
import { findRecording, type Recording } from "./recordings";

/** Makes a recording piece by piece. Whole files for thousands of slow clients would fill the memory. */
function streamOf({ read }: Recording, start: number, end: number): ReadableStream<Uint8Array> {
  let at = start;
  return new ReadableStream({
    pull(controller) {
      const piece = read(at).subarray(0, end - at);
      at += piece.length;
      controller.enqueue(new Uint8Array(piece));
      if (at === end) controller.close();
    },
  });
}

/** Answers with the part that a player asks for, for example to jump within a message. */
function partOf(recording: Recording, range: string | undefined): Response {
  const { length } = recording;
  const headers = { "Content-Type": "audio/wav", "Accept-Ranges": "bytes", "Cache-Control": "max-age=3600" };
  const [, first, last] = /^bytes=(\d+)-(\d*)$/.exec(range ?? "") ?? [];
  const start = Number(first ?? 0);
  const end = Math.min(last ? Number(last) + 1 : length, length);
  if (start >= end)
    return new Response(null, { status: 416, headers: { "Content-Range": `bytes */${length}` } });
  return new Response(streamOf(recording, start, end), {
    status: first === undefined ? 200 : 206,
    headers: {
      ...headers,
      "Content-Length": String(end - start),
      ...(first !== undefined && { "Content-Range": `bytes ${start}-${end - 1}/${length}` }),
    },
  });
}

const isLight = (color: string) =>
  [1, 3, 5].reduce((sum, at) => sum + Number.parseInt(color.slice(at, at + 2), 16), 0) > 3 * 150;

export function files() {
  return new Hono()
    .get("/recordings/:file", (c) => {
      const recording = findRecording(c.req.param("file").replace(/\.wav$/, ""));
      return recording ? partOf(recording, c.req.header("Range")) : c.notFound();
    })
    .get("/logos/:file", (c) => {
      const provider = SERVICE_PROVIDERS.find(({ id }) => `${id}.svg` === c.req.param("file"));
      if (!provider) return c.notFound();
      const { initials, logo_background_color: background = "#ffffff" } = provider;
      const ink = isLight(background) ? "#101828" : "#ffffff";
      return c.body(
        `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96"><rect width="96" height="96" fill="${background}"/><text x="48" y="61" text-anchor="middle" font-family="system-ui,sans-serif" font-size="38" font-weight="700" fill="${ink}">${initials}</text></svg>`,
        200,
        { "Content-Type": "image/svg+xml", "Cache-Control": "max-age=3600" },
      );
    });
}

/** Without this, browsers keep a page for a tenth of its age, and show the old app for days after a release. */
const askEachTime = (_file: string, c: Context) => c.header("Cache-Control", "no-cache");

function askOnce(file: string, c: Context): void {
  const isLasting = LASTING_FOLDERS.some((folder) => c.req.path.startsWith(`/${folder}/`));
  if (isLasting) c.header("Cache-Control", "max-age=31536000, immutable");
  else askEachTime(file, c);
}

/** The built app: its files as they are, and its page for every other address. */
export function webApp(folder: string) {
  const page = serveStatic({ root: folder, path: "index.html", onFound: askEachTime });
  // The service doesn't wait for this. If the folder can't be written to, the files are sent uncompressed.
  precompress(folder).catch((error) => console.warn("The app's files stay uncompressed:", error));
  return new Hono()
    .use(serveStatic({ root: folder, precompressed: true, onFound: askOnce }))
    .use((c, next) => (c.req.header("Accept")?.includes("text/html") ? page(c, next) : next()));
}
