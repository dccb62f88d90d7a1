// `npm run android`: the app on a phone or an emulator, with its JavaScript and the service from a running `npm start`.
import { createRequire } from "node:module";
import { fail, isTaken, run } from "./machine.mjs";

const { PORT = "8787", APP_PORT = "8081" } = process.env;

for (const port of [PORT, APP_PORT])
  if (!(await isTaken(port))) fail("The app needs a running `npm start`, in another window.");

const expo = createRequire(createRequire(import.meta.url).resolve("expo/package.json"));
const { startAdbReverseAsync } = expo("@expo/cli/build/src/start/platforms/android/adbReverse.js");

/** On the device, too, the service then answers at localhost. Expo does the same for the JavaScript's port. */
const leadToService = () => startAdbReverseAsync([PORT]).catch(({ message }) => fail(message));

// Also before: Expo ends an adb that it had to start itself, and with it all these ways.
await leadToService();
// Without a terminal Expo asks nothing, and takes the server that runs already.
const options = ["--port", APP_PORT, ...process.argv.slice(2)];
if (!run("expo", ["run:android", ...options], { CI: "1" })) process.exit(1);
// Expo may have started an emulator.
await leadToService();
