// Starts the app's real Android bundle in Node, on a phone whose native side is played by the files beside this one.
import { randomFillSync, randomUUID } from "node:crypto";
import { existsSync, mkdirSync, mkdtempSync, readdirSync, readFileSync } from "node:fs";
import { createRequire } from "node:module";
import { tmpdir } from "node:os";
import path from "node:path";
import { fileURLToPath } from "node:url";
import vm from "node:vm";
import { layoutTree } from "./layout.mjs";
import { readLinked } from "./linked.mjs";

const HERE = path.dirname(fileURLToPath(import.meta.url));
export const ROOT = path.dirname(path.dirname(HERE));
const require = createRequire(path.join(ROOT, "package.json"));
const esbuild = require("esbuild");
const Database = require("better-sqlite3");
const { WebSocket } = require("ws");
const { TraceMap, originalPositionFor } = require("@jridgewell/trace-mapping");

const version = (name) =>
  JSON.parse(readFileSync(path.join(ROOT, "node_modules", name, "package.json"), "utf8")).version;

/** What V8 has and Hermes 250829098 (React Native 0.85) on Android has not. */
const NOT_IN_HERMES = JSON.parse(readFileSync(path.join(HERE, "not-in-hermes.json"), "utf8"));

let nativeSide;
async function buildNativeSide() {
  nativeSide ??= esbuild
    .build({
      entryPoints: [path.join(HERE, "native/index.mjs")],
      bundle: true,
      write: false,
      format: "iife",
      logLevel: "warning",
      absWorkingDir: ROOT,
      nodePaths: [path.join(ROOT, "node_modules")],
    })
    .then(({ outputFiles }) => outputFiles[0].text);
  return nativeSide;
}

/** The scripts that react-native-worklets' C++ gives to every new runtime. */
function unpackers() {
  const folder = path.join(ROOT, "node_modules/react-native-worklets/Common/cpp/worklets/Resources");
  const code = {};
  for (const file of [
    "ValueUnpacker",
    "SynchronizableUnpacker",
    "ShareableHostUnpacker",
    "ShareableGuestUnpacker",
    "CustomSerializableUnpacker",
  ])
    code[file] = [
      ...readFileSync(path.join(folder, `${file}.cpp`), "utf8").matchAll(
        /R"DELIMITER__\(([\s\S]*?)\)DELIMITER__"/g,
      ),
    ]
      .map(([, part]) => part)
      .join("");
  return code;
}

export function findBundle(folder) {
  const scripts = path.join(folder, "_expo/static/js/android");
  const file = readdirSync(scripts).find((name) => name.endsWith(".js"));
  return path.join(scripts, file);
}

/** Android's own answer, from what the merged manifest would name. */
function createPermissions(declared, granted, answers) {
  return {
    isGranted: (name) => granted.has(name) && declared.has(name),
    askPermission(name) {
      if (!declared.has(name)) return "never_ask_again";
      if (granted.has(name)) return "granted";
      const answer = answers[name] ?? "granted";
      if (answer === "granted") granted.add(name);
      return answer;
    },
  };
}

/** What a phone keeps when the app is killed. */
export const createStorage = () => ({
  keyValue: new Map(),
  secureStore: new Map(),
  files: new Map(),
  cookies: "",
  grantedPermissions: new Set(),
  folder: mkdtempSync(path.join(tmpdir(), "mavu-phone-")),
});

/** Starts the app on it. `answers`: what the user says to a permission's prompt, "granted" where it isn't named. */
export async function launch({
  storage,
  answers = {},
  link: initialURL,
  /** Where the service listens that an emulator's app finds at its default address. */
  service = process.env.SERVICE_URL ?? "http://localhost:8787",
}) {
  const bundle = findBundle(path.join(ROOT, "dist/android-js"));
  const { keyValue, secureStore, grantedPermissions, folder: data } = storage;
  const isDev = false;
  const colorScheme = "light";
  const verbose = Boolean(process.env.VERBOSE);

  const begun = performance.now();
  const report = {
    logs: [],
    fatal: [],
    soft: [],
    alerts: [],
    requests: [],
    views: new Map(),
    commands: new Map(),
    denied: [],
  };
  /** Nothing leaves this machine. */
  const reach = (url) => {
    const reached = url.replace(/^(http|ws):\/\/10\.0\.2\.2:8787/, (_, scheme) =>
      service.replace(/^http/, scheme),
    );
    if (!/^(localhost|127\.0\.0\.1)$/.test(new URL(reached).hostname))
      throw new Error(`Not on this machine: ${url}`);
    return reached;
  };
  const timers = new Map();
  let nextTimer = 1;
  const linked = readLinked(ROOT, path.join(ROOT, ".local/linked.json"));
  const code = readFileSync(bundle, "utf8");
  const mapFile = `${bundle}.map`;
  let map;
  const locate = (stack) =>
    String(stack).replace(
      /(?:bundle\.js|http:[^\s()]*\.bundle\?[^\s():]*):(\d+):(\d+)/g,
      (place, line, column) => {
        if (!existsSync(mapFile)) return place;
        map ??= new TraceMap(JSON.parse(readFileSync(mapFile, "utf8")));
        const { source, line: at } = originalPositionFor(map, {
          line: Number(line),
          column: Number(column) - 1,
        });
        return source ? `${source.replace(ROOT, "").replace(/^\//, "")}:${at}` : place;
      },
    );
  const describe = (error) =>
    locate(error?.stack ?? error?.message ?? error)
      .split("\n")
      .slice(0, 14)
      .join("\n");
  const problem = (list, label) => (what, error) => {
    const text = `${what}: ${describe(error)}`;
    list.push(text);
    if (verbose) console.error(`${label} ${text}`);
  };
  const fatal = problem(report.fatal, "FATAL");

  // What is still under way when the app is killed ends with it.
  const killed = new AbortController();
  const later = (callback, delay, repeat) => {
    const id = nextTimer++;
    if (killed.signal.aborted) return id;
    const timer = (repeat ? setInterval : setTimeout)(
      (...args) => {
        if (!repeat) timers.delete(id);
        callback(...args);
      },
      Math.max(0, Number(delay) || 0),
    );
    timers.set(id, timer);
    return id;
  };

  const realm = vm.createContext(Object.create(null), { name: "React Native" });
  const ui = vm.createContext(Object.create(null), { name: "UI thread" });
  for (const context of [realm, ui]) {
    vm.runInContext("globalThis.global = globalThis; delete globalThis.console;", context);
    for (const name of NOT_IN_HERMES)
      vm.runInContext(`try { delete ${name.replace(/\.(\w+)$/, '["$1"]')}; } catch {}`, context);
  }
  const uiGlobal = vm.runInContext("globalThis", ui);

  const databases = [];
  const sockets = new Set();

  const host = {
    linked,
    uiGlobal,
    unpackers: unpackers(),
    evaluateOnUI: (text, name) => vm.runInContext(text, ui, { filename: name }),
    keyValue,
    secureStore,
    settings: {
      width: 412,
      height: 892,
      insets: { top: 24, right: 0, bottom: 24, left: 0 },
      colorScheme,
      reduceMotion: false,
      initialURL,
      files: path.join(data, "files"),
      isDev,
      featureFlags: {},
      fonts: [],
      // As the build puts it into the app.
      manifest: require("./app.config.js")({
        config: JSON.parse(readFileSync(path.join(ROOT, "app.json"), "utf8")).expo,
      }),
      reactNativeVersion: Object.fromEntries(
        version("react-native")
          .split(".")
          .map((part, index) => [["major", "minor", "patch"][index], Number(part)]),
      ),
      nitroVersion: version("react-native-nitro-modules"),
      workletsVersion: version("react-native-worklets"),
      reanimatedVersion: version("react-native-reanimated"),
    },
    now: () => performance.now() - begun,
    setTimeout: (callback, delay) => later(callback, delay, false),
    setInterval: (callback, delay) => later(callback, delay, true),
    clear: (id) => {
      clearTimeout(timers.get(id));
      timers.delete(id);
    },
    log: (message, level) => {
      report.logs.push({ level, message });
      if (verbose) console.error(`[${level}] ${locate(String(message).slice(0, 600))}`);
    },
    fatal,
    softError: (error) => problem(report.soft, "ERROR")("error", error),
    report: (exception) =>
      problem(exception.isFatal ? report.fatal : report.soft, "REPORTED")("exception", exception),
    alert: (config) =>
      report.alerts.push({
        title: config.title,
        message: config.message,
        buttons: [config.buttonPositive, config.buttonNegative, config.buttonNeutral].filter(Boolean),
      }),
    view: (name) => report.views.set(name, (report.views.get(name) ?? 0) + 1),
    command: (view, name) =>
      report.commands.set(`${view}.${name}`, (report.commands.get(`${view}.${name}`) ?? 0) + 1),
    fonts: [],
    font: (name) => void host.fonts.push(name),
    files: storage.files,
    shared: [],
    layout: (set) => layoutTree(set, host.settings),
    uuid: () => randomUUID(),
    randomBytes: (array) => randomFillSync(array),
    toBase64: (text, encoding) => Buffer.from(text, encoding).toString("base64"),
    fromBase64: (text) => Buffer.from(text, "base64").toString("latin1"),
    bytes: (base64, Uint8) => {
      const buffer = Buffer.from(base64, "base64");
      const copy = new Uint8(buffer.length);
      copy.set(buffer);
      return copy;
    },
    fetch({ method, url, headers, body, redirect, credentials = "include" }, done) {
      // Like the phone's client, and unlike a browser, it sends no Origin by itself and keeps cookies.
      const all = new Headers(Array.from(headers ?? [], ([name, value]) => [name, value]));
      if (storage.cookies && credentials === "include") all.set("Cookie", storage.cookies);
      Promise.resolve()
        .then(() =>
          fetch(reach(url), {
            method,
            headers: all,
            body:
              body == null || method === "GET" || method === "HEAD"
                ? undefined
                : typeof body === "string"
                  ? body
                  : Buffer.from(body),
            redirect,
            signal: killed.signal,
          }),
        )
        .then(async (response) => {
          const bytes = Buffer.from(await response.arrayBuffer());
          const set = response.headers.getSetCookie().map((cookie) => cookie.split(";")[0]);
          if (set.length && credentials === "include") storage.cookies = set.join("; ");
          report.requests.push(`${method} ${url} ${response.status}`);
          done(null, {
            status: response.status,
            statusText: response.statusText,
            url: response.url,
            headers: [...response.headers],
            text: bytes.toString("utf8"),
            base64: bytes.toString("base64"),
          });
        })
        .catch((error) => {
          if (killed.signal.aborted) return;
          report.requests.push(`${method} ${url} ${error.message}`);
          done(`${error.message}`);
        });
    },
    openSocket(url, protocols, headers, on) {
      const socket = new WebSocket(reach(url), Array.from(protocols), { headers: { ...headers } });
      sockets.add(socket);
      socket.on("open", () => on.open(socket.protocol));
      socket.on("message", (message) => on.message(String(message)));
      socket.on("close", (code, reason) => on.close(code, String(reason)));
      socket.on("error", (error) => on.fail(error.message));
      return socket;
    },
    openDatabase(name) {
      const file = name.replace(/^file:\/\//, "");
      if (!path.resolve(file).startsWith(path.resolve(data)))
        throw new Error(`Outside of the app's own folder: ${file}`);
      mkdirSync(path.dirname(file), { recursive: true });
      const database = new Database(file);
      database.pragma("foreign_keys = OFF");
      databases.push(database);
      return {
        exec: (source) => database.exec(source),
        inTransaction: () => database.inTransaction,
        close: () => database.close(),
        prepare(source) {
          const statement = database.prepare(source);
          return {
            columns: () => (statement.reader ? statement.columns().map(({ name: column }) => column) : []),
            run(asArray, bound) {
              const values = asArray
                ? [...bound]
                : bound.length
                  ? [
                      Object.fromEntries(
                        Array.from(bound, ([key, value]) => [key.replace(/^[$:@]/, ""), value]),
                      ),
                    ]
                  : [];
              if (statement.reader)
                return { rows: statement.raw().all(...values), changes: 0, lastInsertRowId: 0 };
              const { changes, lastInsertRowid } = statement.run(...values);
              return { rows: [], changes, lastInsertRowId: Number(lastInsertRowid) };
            },
          };
        },
      };
    },
    ...createPermissions(new Set(linked.permissions), grantedPermissions, answers),
  };
  const askPermission = host.askPermission;
  host.askPermission = (name) => {
    const answer = askPermission(name);
    report.denied.push(`${name}: ${answer}`);
    return answer;
  };

  const onUnhandled = (error) => problem(report.soft, "UNHANDLED")("unhandled rejection", error);
  process.on("unhandledRejection", onUnhandled);

  vm.runInContext(await buildNativeSide(), realm, { filename: "phone.js" });
  const install = vm.runInContext("globalThis.__installPhone", realm);
  const phone = install(host);
  try {
    vm.runInContext(code, realm, { filename: "bundle.js" });
  } catch (error) {
    fatal("evaluating the bundle", error);
  }
  const make = (value) => vm.runInContext(`(${JSON.stringify(value)})`, realm);
  /** The app's own module whose code contains a text, as the bundle numbers them. */
  const moduleOf = (text) =>
    vm.runInContext(`__r(${/^\}, ?(\d+), ?\[/m.exec(code.slice(code.indexOf(text)))[1]})`, realm);
  try {
    vm.runInContext("RN$AppRegistry", realm).runApplication(
      "main",
      make({ rootTag: 1, initialProps: {}, fabric: true }),
      1,
    );
  } catch (error) {
    fatal("runApplication", error);
  }

  return {
    views: () => [...phone.fabric.roots.values()].flatMap(({ set }) => set),
    send: (family, event, payload) => phone.fabric.event(family, event, make(payload), 1),
    emit: (event, payload) => phone.runtime.emit(event, payload && make(payload)),
    now: host.now,
    /** React leaves a field's text alone until it has seen the newest change. */
    countChange(family) {
      family.eventCount = (family.eventCount ?? 0) + 1;
      return family.eventCount;
    },
    router: () => moduleOf("exports.router = {").router,
    controls: () => vm.runInContext("__phone", realm),
    dialogs: () => phone.react.alerts.map(({ config: { title, message } }) => ({ title, message })),
    pressInDialog(text) {
      const { config, onAction } = phone.react.alerts.pop();
      const button = { [config.buttonPositive]: -1, [config.buttonNegative]: -2, [config.buttonNeutral]: -3 }[
        text
      ];
      if (!button) throw new Error(`The dialog has no button ${text}`);
      onAction("buttonClicked", button);
    },
    faults: () => [...report.fatal, ...report.soft],
    stop() {
      killed.abort();
      for (const timer of timers.values()) clearTimeout(timer);
      for (const socket of sockets) socket.terminate();
      for (const database of databases) database.close();
      process.off("unhandledRejection", onUnhandled);
    },
  };
}
