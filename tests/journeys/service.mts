import { existsSync, mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import path from "node:path";
import { startService } from "#/server/service";

/** One service for all journeys, with the built app on the same address. JOURNEY_URL takes a running app instead. */
export default async function setup() {
  if (process.env.JOURNEY_URL) return;
  const web = path.resolve("dist/journeys");
  if (!existsSync(path.join(web, "index.html")))
    throw new Error("Build the app first: npm run build:journeys");
  const folder = mkdtempSync(path.join(tmpdir(), "mavu-journeys-"));
  const port = Number(process.env.JOURNEY_PORT ?? 8790);
  const service = await startService({ port, folder, web, code: "4242", development: true, say: () => {} });
  process.env.JOURNEY_URL = process.env.SERVICE_URL = `http://localhost:${port}`;
  return async () => {
    await service.close();
    rmSync(folder, { recursive: true, force: true });
  };
}
