import { existsSync } from "node:fs";
import path from "node:path";
import { findFreePort, serveBuild } from "#/harness/service";

/** One service for all journeys. JOURNEY_URL takes a running app instead. */
export default async function setup() {
  if (process.env.JOURNEY_URL) return;
  const web = path.resolve("dist/journeys");
  if (!existsSync(path.join(web, "index.html")))
    throw new Error("Build the app first: npm run build:journeys");
  const port = await findFreePort();
  process.env.JOURNEY_URL = process.env.SERVICE_URL = `http://localhost:${port}`;
  return serveBuild(web, port);
}
