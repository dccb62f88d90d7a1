import { execFile } from "node:child_process";
import {
  cpSync,
  existsSync,
  mkdirSync,
  mkdtempSync,
  readFileSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from "node:fs";
import { type AddressInfo, createServer } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { promisify } from "node:util";
import { afterAll, expect, test } from "vitest";
import configure from "#/app.config.js";
import { LEGACY_REWRITES, ROUTES } from "#/src/foundation/links/route-table";
import { INCOMING_CALLS_CHANNEL } from "#/src/platform/notifications/call-push";

const root = join(import.meta.dirname, "../..");
const folders: string[] = [];
afterAll(() => {
  for (const folder of folders) rmSync(folder, { recursive: true, force: true });
});

/** Writes the Android project of a build as a release does, away from the sources. */
async function generate(environment: Record<string, string>) {
  const folder = mkdtempSync(join(tmpdir(), "android-project-"));
  folders.push(folder);
  for (const name of ["app.json", "app.config.js", "package.json", "plugins", "modules"])
    cpSync(join(root, name), join(folder, name), { recursive: true });
  for (const name of ["node_modules", "assets"]) symlinkSync(join(root, name), join(folder, name));
  await promisify(execFile)(
    join(root, "node_modules/.bin/expo"),
    ["prebuild", "--platform", "android", "--no-install"],
    {
      cwd: folder,
      env: { ...process.env, CI: "1", EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", ...environment },
    },
  );
  const app = join(folder, "android/app");
  const read = (file: string) => readFileSync(join(app, file), "utf8");
  const manifest = read("src/main/AndroidManifest.xml");
  return {
    folder,
    manifest,
    read,
    versionCode: Number(/versionCode (\d+)/.exec(read("build.gradle"))?.[1]),
    id: /applicationId '([^']+)'/.exec(read("build.gradle"))?.[1],
    name: /name="app_name">([^<]+)/.exec(read("src/main/res/values/strings.xml"))?.[1],
    has: (resource: string) => existsSync(join(app, "src/main/res", resource)),
    opens: (url: string) => {
      const { protocol, host, pathname } = new URL(url);
      return [...manifest.matchAll(/<data ([^>]+)\/>/g)].some(([, facts = ""]) => {
        const fact = (name: string) => new RegExp(`android:${name}="([^"]+)"`).exec(facts)?.[1];
        if (`${fact("scheme")}:` !== protocol) return false;
        if (!fact("host")) return protocol !== "https:";
        const [path, prefix] = [fact("path"), fact("pathPrefix")];
        return fact("host") === host && (path === pathname || Boolean(prefix && pathname.startsWith(prefix)));
      });
    },
  };
}

test("a released app asks for what it needs, opens its links and has its own face", async () => {
  const app = await generate({
    EXPO_PUBLIC_APP_ENV: "production",
    EXPO_PUBLIC_SERVICE_URL: "https://api.mavu.example",
  });
  expect(app).toMatchObject({ id: "example.mavu.app", name: "Mavu" });
  for (const permission of [
    "RECORD_AUDIO",
    "READ_CONTACTS",
    "ACCESS_FINE_LOCATION",
    "ACCESS_COARSE_LOCATION",
    "CALL_PHONE",
    "READ_PHONE_STATE",
    "BLUETOOTH_CONNECT",
    "VIBRATE",
  ])
    expect(app.manifest).toContain(`<uses-permission android:name="android.permission.${permission}"/>`);
  for (const permission of ["ACTIVITY_RECOGNITION", "SCHEDULE_EXACT_ALARM", "WRITE_CONTACTS"])
    expect(app.manifest).toMatch(new RegExp(`permission.${permission}" tools:node="remove"`));
  expect(app.manifest).toContain('android:usesCleartextTraffic="false"');
  expect(app.versionCode).toBeGreaterThanOrEqual(10_000);
  const inTwoParts = { version: "2.0", android: { package: "example.mavu.app" } };
  expect(configure({ config: inTwoParts }).android.versionCode).toBe(20_000);

  expect(app.manifest).toContain('android:resource="@xml/shortcuts"');
  const shortcuts = app.read("src/main/res/xml/shortcuts.xml");
  expect([...shortcuts.matchAll(/android:data="([^"]+)"/g)].map(([, link]) => link)).toEqual([
    "mavu://settings/support",
    "mavu://delete-account/feedback",
  ]);
  // Android closes all screens of the task that a shortcut opens.
  const opener = /targetClass="([^"]+)"/.exec(shortcuts)?.[1];
  expect(app.manifest).toMatch(new RegExp(`"${opener}"[^>]* android:taskAffinity=""`));

  const links = [...ROUTES.map(({ pattern }) => pattern), ...LEGACY_REWRITES.map(([former]) => former)];
  const unopened = links.filter((path) => !app.opens(`https://mavu.example${path.replaceAll(":", "")}`));
  expect(unopened).toEqual([]);
  expect(app.opens("mavu://recents")).toBe(true);
  for (const page of ["/", "/terms", "/blog/call", "/callers"])
    expect(app.opens(`https://mavu.example${page}`), page).toBe(false);

  // Each before React Native and its libraries look at the link.
  const activity = app.read("src/main/java/example/mavu/app/MainActivity.kt");
  expect(activity).toMatch(/LAUNCHED_FROM_HISTORY[^}]* \|\| isFromRecents\) intent = [^}]*super\.onCreate\(/);
  expect(activity).toMatch(/ExpoLinkingModule\.initialURL = it[^}]*\}[^}]*super\.onNewIntent\(/);
  const receivers = [...app.manifest.matchAll(/<receiver[^>]*android:name="([^"]+)"/g)];
  expect(receivers.map(([, name]) => name)).toEqual(["mavu.notifications.CallNotifications"]);
  expect(app.read("src/main/java/mavu/notifications/CallNotifications.kt")).toContain(
    `CHANNEL = "${INCOMING_CALLS_CHANNEL}"`,
  );

  // The splash screen's theme is written anew by the library's own plugin.
  expect(app.read("src/main/res/values/styles.xml").match(/windowLightStatusBar/g)).toHaveLength(2);

  for (const resource of [
    "mipmap-anydpi-v26/ic_launcher.xml",
    "mipmap-xxhdpi/ic_launcher_monochrome.webp",
    "drawable-xxhdpi/notification_icon.png",
    "drawable-xxhdpi/splashscreen_logo.png",
    "drawable-night-xxhdpi/splashscreen_logo.png",
    "drawable/ic_tab_recents.xml",
    "raw/incoming_call.ogg",
  ])
    expect(app.has(resource), resource).toBe(true);
});

/**
 * Knows two phones, of which the first hasn't allowed this computer. Whoever had to start it ends it, too, and then it
 * forgets where the phones' ports lead.
 */
const ADB = `#!/bin/sh
cd "$ANDROID_HOME"
case "$*" in
  start-server) [ -e ports ] || echo "* daemon started successfully" >&2; touch ports ;;
  kill-server) rm ports ;;
  "devices -l") printf "List of devices attached\\nNEW unauthorized usb:2\\nPIXEL device usb:1 model:Pixel_2\\n" ;;
  *" reverse "*) echo "$4 $5" >> ports ;;
  *getprop*) echo arm64-v8a ;;
  *packages*) echo package:example.mavu.app.dev ;;
esac
`;
const GRADLE = `#!/bin/sh
mkdir -p app/build/outputs/apk/debug && touch app/build/outputs/apk/debug/app-debug.apk
`;

test("a development build lives beside it, and npm run android leads it to this machine's plain service", async () => {
  const { folder, ...app } = await generate({
    EXPO_PUBLIC_APP_ENV: "development",
    EXPO_PUBLIC_SERVICE_URL: "",
  });
  expect(app).toMatchObject({ id: "example.mavu.app.dev", name: "Mavu Dev" });
  expect(app.manifest).toContain('android:usesCleartextTraffic="true"');
  expect(app.opens("mavu-dev://recents")).toBe(true);

  for (const name of ["scripts", "harness"])
    cpSync(join(root, name), join(folder, name), { recursive: true });
  for (const tool of ["platform-tools", "emulator"])
    mkdirSync(join(folder, "sdk", tool), { recursive: true });
  const write = (file: string, text: string) => writeFileSync(join(folder, file), text, { mode: 0o755 });
  write("sdk/platform-tools/adb", ADB);
  write("sdk/emulator/emulator", "#!/bin/sh");
  write("android/gradlew", GRADLE);
  const servers = [createServer().listen(0), createServer().listen(0)];
  const [service, scripts] = servers.map((server) => (server.address() as AddressInfo).port);

  await promisify(execFile)(process.execPath, ["scripts/android.mjs", "--device", "Pixel_2"], {
    cwd: folder,
    env: { ...process.env, ANDROID_HOME: join(folder, "sdk"), PORT: `${service}`, APP_PORT: `${scripts}` },
  });
  for (const server of servers) server.close();

  const ports = readFileSync(join(folder, "sdk/ports"), "utf8");
  for (const port of [service, scripts]) expect(ports).toContain(`tcp:${port} tcp:${port}\n`);
});
