// `npm run android`: the app on a phone or an emulator, with its JavaScript and the service from a running `npm start`.
import { createRequire } from "node:module";
import { fail, isTaken, run } from "./machine.mjs";

const { PORT = "8787", APP_PORT = "8081" } = process.env;

for (const port of [PORT, APP_PORT])
  if (!(await isTaken(port))) fail("The app needs a running `npm start`, in another window.");

const expo = createRequire(createRequire(import.meta.url).resolve("expo/package.json"));
const { startAdbReverseAsync } = expo("@expo/cli/build/src/start/platforms/android/adbReverse.js");

/** Lets the device reach the service at localhost. Expo does the same for the port of the JavaScript. */
const leadToService = () => startAdbReverseAsync([PORT]).catch(({ message }) => fail(message));

// Also needed before Expo runs, since it starts adb: one that Expo starts ends with it, and so do its ports.
await leadToService();
// With CI set, Expo asks no questions and uses the server that is already running.
const options = ["--port", APP_PORT, ...process.argv.slice(2)];
if (!run("expo", ["run:android", ...options], { CI: "1" })) process.exit(1);
// Again, for an emulator that Expo has started.
await leadToService();
