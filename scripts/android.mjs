// `npm run android`: the app on a phone or an emulator, with its JavaScript and the service from a running `npm start`.
import { createRequire } from "node:module";
import { fail, isTaken, run } from "./machine.mjs";

const { PORT = "8787", APP_PORT = "8081" } = process.env;

for (const port of [PORT, APP_PORT])
  if (!(await isTaken(port))) fail("The app needs a running `npm start`, in another window.");

const expo = createRequire(createRequire(import.meta.url).resolve("expo/package.json"));
const { adbArgs, getAttachedDevicesAsync, getServer } = expo(
  "@expo/cli/build/src/start/platforms/android/adb.js",
);

/** Lets all devices reach both ports at localhost: Expo alone would end at one that hasn't allowed this computer. */
async function leadHere() {
  const devices = await getAttachedDevicesAsync().catch(({ message }) => fail(message));
  for (const { pid } of devices.filter(({ isAuthorized }) => isAuthorized))
    for (const port of [PORT, APP_PORT])
      await getServer()
        .runAsync(adbArgs(pid, "reverse", `tcp:${port}`, `tcp:${port}`))
        .catch(({ message }) => console.warn(message));
}

// Also needed before Expo runs, since it starts adb: one that Expo starts ends with it, and so do its ports.
await leadHere();
// With CI set, Expo asks no questions and uses the server that is already running.
const options = ["--port", APP_PORT, ...process.argv.slice(2)];
if (!run("expo", ["run:android", ...options], { CI: "1" })) process.exit(1);
// Again, for an emulator that Expo has started.
await leadHere();
