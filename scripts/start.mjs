// `npm start`: everything a visitor needs, from a fresh checkout to a working telephone in the browser.
import { createWriteStream } from "node:fs";
import path from "node:path";
import { expectFreePorts, installPackages, LOCAL, start, untilAnswers } from "./machine.mjs";

const { PORT = "8787", APP_PORT = "8081", NODE_ENV } = process.env;
const APP = `http://localhost:${APP_PORT}`;

installPackages();
await expectFreePorts({ PORT, APP_PORT });

const { stdout, stderr } = start(
  "expo",
  ["start", "--web", "--port", APP_PORT],
  { EXPO_PUBLIC_SERVICE_URL: `http://localhost:${PORT}`, BROWSER: "none" },
  ["ignore", "pipe", "pipe"],
);
const log = createWriteStream(path.join(LOCAL, "app.log"));
for (const output of [stdout, stderr]) {
  output.pipe(log, { end: false });
  output.pipe(process.stdout, { end: false });
}

// The app is built as a page first asks for it, so ask before the visitor does.
await untilAnswers(APP);
console.log("Building the app (half a minute at first, a few seconds from then on)…");
const page = await (await fetch(APP)).text();
const script = /<script src="([^"]+)"/.exec(page)?.[1] ?? "/";
await (await fetch(new URL(script.replaceAll("&amp;", "&"), APP))).arrayBuffer();
for (const output of [stdout, stderr]) output.unpipe(process.stdout);

// The service starts last, so that the phone numbers and the code that it prints stay in sight.
start("tsx", ["watch", "--clear-screen=false", "server/main.mts"], { PORT, NODE_ENV });
await untilAnswers(`http://localhost:${PORT}`, 30);

if (NODE_ENV === "production")
  console.log("  NODE_ENV is production: nobody is registered yet, and codes to sign in with stand here.\n");
console.log(`  Mavu is ready:   ${APP}
  Open it in a window as wide as a phone. The app's own log is in .local/app.log; Ctrl+C ends both.
`);
