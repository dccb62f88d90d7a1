import { existsSync } from "node:fs";
import { findFreePort, serveBuild } from "#/harness/service";
import { readLinked } from "./linked";

/** One service for all phones. SERVICE_URL takes a running one instead. */
export default async function setup() {
  if (!existsSync("dist/android-js")) throw new Error("Build the app first: npm run build:phone");
  // Read once, before several phones need it.
  readLinked();
  if (process.env.SERVICE_URL) return;
  const port = await findFreePort();
  process.env.SERVICE_URL = `http://localhost:${port}`;
  return serveBuild(undefined, port);
}
