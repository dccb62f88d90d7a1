import { randomFillSync, randomUUID } from "node:crypto";
import { readdirSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import path from "node:path";
import vm from "node:vm";
import { build } from "esbuild";
import type { CallPush } from "#/src/platform/notifications/call-push";
import { openDatabase } from "./database";
import { createFaults } from "./faults";
import { layOut } from "./layout";
import { readLinked } from "./linked";
import type { NativeSide } from "./native";
import type { Callback, Host, Payload, Ringer } from "./native/host";
import { createNetwork } from "./network";
import notInHermes from "./not-in-hermes.json";
import { createReader } from "./reader";
import type { ViewFamily, ViewNode } from "./screen";
import type { Storage } from "./storage";
import { fromPush, type Posted, type Response } from "./tray";

const ROOT = path.resolve(import.meta.dirname, "../..");
const SCRIPTS = path.join(ROOT, process.env.PHONE_BUNDLE ?? "dist/android-js/_expo/static/js/android");
const SCREEN = { width: 412, height: 892, insets: { top: 24, right: 0, bottom: 24, left: 0 } };

export type PermissionAnswer = "granted" | "denied" | "never_ask_again";

interface Launch {
  storage: Storage;
  ringer: Ringer;
  /** What the user says to Android's prompts; "granted" where none is named. */
  answers?: Record<string, PermissionAnswer>;
  link?: string;
  /** The answer to a notification that opens the app. */
  response?: Response;
  fontScale?: number;
  colorScheme?: "light" | "dark";
  stopsFrames?: boolean;
  /** Wraps the played phone's layout, so that a benchmark can subtract its time from the app's. */
  aroundLayout?: <Result>(lay: () => Result, views: ViewNode[]) => Result;
}

const read = (file: string) => readFileSync(path.join(ROOT, file), "utf8");
const versionOf = (name: string): string => JSON.parse(read(`node_modules/${name}/package.json`)).version;

const configuration = createRequire(`${ROOT}/`)("./app.config.js")({
  config: JSON.parse(read("app.json")).expo,
});

/** Without this plugin, an app whose screens Android has removed gets the link that first opened it once more. */
export const linkOnReturn = (first?: string): string | undefined =>
  configuration.plugins.includes("./plugins/with-links-once.js") ? undefined : first;

/** Compiled once for all phones of a file of tests. */
const scripts = (() => {
  const bundle = path.join(SCRIPTS, readdirSync(SCRIPTS).find((name) => name.endsWith(".js")) ?? "");
  const code = readFileSync(bundle, "utf8");
  const nativeSide = build({
    entryPoints: [path.join(import.meta.dirname, "native/index.ts")],
    bundle: true,
    write: false,
    format: "iife",
  });
  return {
    bundle,
    code,
    app: new vm.Script(code, { filename: "bundle.js" }),
    nativeSide: nativeSide.then(({ outputFiles: [file] }) => new vm.Script(file?.text ?? "")),
  };
})();

/** The scripts that react-native-worklets' C++ gives to every new engine. */
function readUnpackers(): Record<string, string> {
  const folder = "node_modules/react-native-worklets/Common/cpp/worklets/Resources";
  const files = readdirSync(path.join(ROOT, folder)).filter((name) => name.endsWith("Unpacker.cpp"));
  return Object.fromEntries(
    files.map((file) => {
      const parts = read(`${folder}/${file}`).matchAll(/R"DELIMITER__\(([\s\S]*?)\)DELIMITER__"/g);
      return [file, Array.from(parts, ([, part]) => part).join("")];
    }),
  );
}

/** An engine that lacks what the phone's lacks. */
function createEngine(): vm.Context {
  const engine = vm.createContext(Object.create(null));
  vm.runInContext("globalThis.global = globalThis; delete globalThis.console;", engine);
  // Deletes members before the objects that hold them. Node itself may lack some of these objects.
  for (const name of notInHermes.toReversed())
    vm.runInContext(`delete globalThis.${name.replaceAll(".", "?.")}`, engine);
  return engine;
}

function createTimers(killed: AbortSignal): Pick<Host, "setTimeout" | "setInterval" | "clear"> {
  const timers: NodeJS.Timeout[] = [];
  killed.addEventListener("abort", () => {
    for (const timer of timers) clearTimeout(timer);
  });
  const start =
    (begin: (callback: Callback, delay: number) => NodeJS.Timeout) => (callback: Callback, delay: number) =>
      killed.aborted ? 0 : timers.push(begin(callback, delay));
  return {
    setTimeout: start(setTimeout),
    setInterval: start(setInterval),
    clear: (timer) => clearTimeout(timers[timer - 1]),
  };
}

/** As Android answers: what the app's manifest doesn't name is refused at once, and never asked for. */
function createPermissions(
  declared: string[],
  { granted }: Storage,
  answers: Launch["answers"] = {},
): Pick<Host, "isGranted" | "askPermission"> {
  return {
    isGranted: (name) => granted.has(name) && declared.includes(name),
    askPermission(name) {
      if (!declared.includes(name)) return "never_ask_again";
      const answer = granted.has(name) ? "granted" : (answers[name.split(".").at(-1) ?? ""] ?? "granted");
      if (answer === "granted") granted.add(name);
      return answer;
    },
  };
}

/** Starts the app as its user's tap on its icon, or on a link, does. */
export async function launch({
  storage,
  ringer,
  answers,
  link,
  response,
  fontScale = 1,
  colorScheme = "light",
  stopsFrames,
  aroundLayout = (lay) => lay(),
}: Launch) {
  const begun = performance.now();
  const killing = new AbortController();
  const killed = killing.signal;
  const { faults, add: fault } = createFaults(scripts.bundle);
  const handedOver: string[] = [];
  const notes = new Set<string>();
  let drawnAt = 0;
  let stoppedAt: number | undefined;
  const [engine, ui] = [createEngine(), createEngine()];
  const reader = createReader();
  const linked = readLinked();

  const host: Host = {
    linked,
    storage,
    settings: {
      ...SCREEN,
      link,
      response,
      fontScale,
      colorScheme,
      stopsFrames,
      clock: { timeZone: new Intl.DateTimeFormat().resolvedOptions().timeZone, uses24hourClock: false },
      manifest: configuration,
      versions: {
        reactNative: versionOf("react-native"),
        nitro: versionOf("react-native-nitro-modules"),
        worklets: versionOf("react-native-worklets"),
        reanimated: versionOf("react-native-reanimated"),
      },
    },
    ui: vm.runInContext("globalThis", ui),
    evaluateOnUI: (code, filename) => vm.runInContext(code, ui, { filename }),
    unpackers: readUnpackers(),
    now: () => performance.now() - begun,
    stopwatch: () => stoppedAt ?? host.now(),
    ...createTimers(killed),
    log(message) {
      if (message.includes("unhandled render error")) fault("error screen", message);
      if (process.env.VERBOSE) console.log(message);
    },
    note: (what) => notes.add(what),
    fault: (what, error) => killed.aborted || fault(what, error),
    layout(views) {
      drawnAt = host.now();
      return aroundLayout(() => {
        reader.follow(views);
        return layOut(views, SCREEN, fontScale);
      }, views);
    },
    uuid: randomUUID,
    randomBytes: randomFillSync,
    toBase64: (text, encoding) => Buffer.from(text, encoding).toString("base64"),
    fromBase64: (text) => Buffer.from(text, "base64").toString("latin1"),
    bytes(base64, ArrayType) {
      const bytes = Buffer.from(base64, "base64");
      const copy = new ArrayType(bytes.length);
      copy.set(bytes);
      return copy;
    },
    ...createNetwork(storage, killed),
    openDatabase: (file) => openDatabase(file, killed),
    ...createPermissions(linked.permissions, storage, answers),
    ringer,
    handOver: (what) => void handedOver.push(what),
  };

  const onUnhandled = (error: unknown) => host.fault("unhandled rejection", error);
  process.on("unhandledRejection", onUnhandled);
  killed.addEventListener("abort", () => process.off("unhandledRejection", onUnhandled));

  const evaluate = (code: string) => vm.runInContext(code, engine);
  const make = (value: unknown) => (value === undefined ? undefined : evaluate(`(${JSON.stringify(value)})`));
  (await scripts.nativeSide).runInContext(engine);
  const { runtime, activities, views, send, react, notifications, service, window }: NativeSide =
    evaluate("installNativeSide")(host);
  let rootTag = 1;
  const draw = () =>
    evaluate("RN$AppRegistry").runApplication("main", make({ rootTag, initialProps: {}, fabric: true }), 1);
  try {
    scripts.app.runInContext(engine);
    draw();
  } catch (error) {
    fault("start", error);
  }

  return {
    views,
    read: () => reader.read(views()),
    announced: reader.announced,
    faults,
    handedOver,
    notes,
    now: host.now,
    /** Moves it on by so many milliseconds and stops it there, or lets it go on by itself. */
    moveStopwatch(ms?: number) {
      stoppedAt = ms === undefined ? undefined : host.stopwatch() + ms;
    },
    /** For how long the screen has stayed as it is. */
    stillFor: () => host.now() - drawnAt,
    /** Something that a finger or a key does. */
    send: (family: ViewFamily, event: string, payload: Payload) => send(family, event, make(payload), 1),
    emit: (event: string, payload?: Payload) => runtime.emit(event, make(payload)),
    openLink(url: string) {
      host.settings.link = url;
      runtime.emit("url", make({ url }));
    },
    show: runtime.show,
    setClock(clock: Partial<Host["settings"]["clock"]>) {
      Object.assign(host.settings.clock, clock);
    },
    /** The app's own router, found by its code, as the bundle only numbers its modules. */
    goTo(address: string) {
      const after = scripts.code.slice(scripts.code.indexOf("exports.router = {"));
      evaluate(`__r(${/^\}, ?(\d+), ?\[/m.exec(after)?.[1]}).router`).navigate(address);
    },
    /** Leaves the activity. The answered function destroys it, which Android may do only once a new one is open. */
    leaveScreens() {
      const left = rootTag;
      runtime.show(false);
      return () => evaluate("RN$stopSurface")(left);
    },
    /** Android destroys the activity: the engine and what the modules hold live on. */
    removeScreens() {
      runtime.show(false);
      window.close();
      evaluate("RN$stopSurface")(rootTag);
    },
    drawScreens() {
      // As ReactRootViewTagGenerator counts.
      rootTag += 10;
      window.open();
      host.settings.link = linkOnReturn(link) ?? host.settings.link;
      draw();
      runtime.show(true);
    },
    controls: (): typeof globalThis.__phone => evaluate("__phone"),
    dialogs: react.dialogs,
    pressInDialog: react.pressInDialog,
    isAsking: activities.isAsking,
    isKeptOn: window.isKeptOn,
    notifications: (channel?: string) => [...notifications.titles(channel), ...service.titles(channel)],
    pressInNotification: (text: string) => service.press(text) || notifications.press(text),
    receivePush: (push: CallPush) => notifications.receivePush(make(fromPush(push)) as Posted),
    changeNetwork: react.changeNetwork,
    exits: react.exits,
    kill: () => killing.abort(),
  };
}
