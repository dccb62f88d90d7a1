import { existsSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";
import { startService } from "#/server/service";

/** Serves a built app on one address with a service of its own, which forgets everything at the end. */
export async function serveBuild(web: string, port: number): Promise<() => Promise<void>> {
  const folder = mkdtempSync(path.join(tmpdir(), "mavu-journeys-"));
  const service = await startService({ port, folder, web, code: "4242", development: true, say: () => {} });
  return async () => {
    await service.close();
    rmSync(folder, { recursive: true, force: true });
  };
}

/** One service for all journeys. JOURNEY_URL takes a running app instead. */
export default async function setup() {
  if (process.env.JOURNEY_URL) return;
  const web = path.resolve("dist/journeys");
  if (!existsSync(path.join(web, "index.html")))
    throw new Error("Build the app first: npm run build:journeys");
  const port = Number(process.env.JOURNEY_PORT ?? 8790);
  const stop = await serveBuild(web, port);
  process.env.JOURNEY_URL = process.env.SERVICE_URL = `http://localhost:${port}`;
  return stop;
}
