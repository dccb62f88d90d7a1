// Finds or installs what a fresh machine lacks. Plain JavaScript, since it runs before any package is installed.
import { spawn, spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { connect } from "node:net";
import path from "node:path";
import { fileURLToPath } from "node:url";
import { findBrowser } from "../harness/find-browser.mjs";

export const ROOT = path.dirname(path.dirname(fileURLToPath(import.meta.url)));
export const LOCAL = path.join(ROOT, ".local");

/** Expo works offline here: this project needs nothing from its servers. */
export const ENV = { ...process.env, EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1", NODE_ENV: undefined };

const bin = (name) => path.join(ROOT, "node_modules", ".bin", name);

/** Installs the packages, unless that was done for this lock file and this Node, for which one is compiled. */
export function installPackages() {
  const [major, minor] = process.versions.node.split(".").map(Number);
  const oldest = { 20: 19, 22: 13, 24: 3 }[major] ?? (major > 24 ? 0 : Number.POSITIVE_INFINITY);
  if (minor < oldest) fail(`Mavu needs Node 20.19, 22.13, 24.3 or newer; this is ${process.version}.`);
  const lock = createHash("sha256")
    .update(readFileSync(path.join(ROOT, "package-lock.json")))
    .update(process.versions.modules)
    .digest("hex");
  const stamp = path.join(ROOT, "node_modules", ".mavu-lock");
  if (existsSync(stamp) && readFileSync(stamp, "utf8") === lock) return;
  console.log("Installing packages (a minute or two, once)…");
  const { status } = spawnSync("npm", ["ci", "--no-audit", "--no-fund"], {
    cwd: ROOT,
    stdio: "inherit",
    env: ENV,
  });
  if (status !== 0) fail("The packages could not be installed; the lines above say why.");
  writeFileSync(stamp, lock);
}

/** The journeys' browser: one on PATH or in CHROMIUM_PATH, else the system's package or Playwright's own. */
export function installBrowser() {
  if (findBrowser()) return;
  console.log("Installing Chromium for the browser journeys (once)…");
  if (process.platform === "linux" && process.getuid?.() === 0 && existsSync("/usr/bin/apt-get")) {
    spawnSync("apt-get", ["update", "-q"], { stdio: "ignore" });
    spawnSync("apt-get", ["install", "-yq", "chromium-headless-shell"], {
      stdio: "ignore",
      env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
    });
  }
  if (!findBrowser())
    spawnSync(bin("playwright-core"), ["install", "chromium"], { cwd: ROOT, stdio: "inherit" });
  if (!findBrowser()) fail("No Chromium found. Install it, or set CHROMIUM_PATH to it, and run this again.");
}

/** Runs one program of node_modules to its end and answers whether it succeeded. */
export function run(name, args, env = {}, stdio = "inherit") {
  return spawnSync(bin(name), args, { cwd: ROOT, stdio, env: { ...ENV, ...env } }).status === 0;
}

/** The arguments with which `run` builds the app for a platform and an environment. */
export const bundle = (platform, folder, environment, ...options) => [
  "expo",
  ["export", "-p", platform, "--output-dir", folder, ...options],
  { CI: "1", EXPO_PUBLIC_APP_ENV: environment },
];

/** Starts a program of node_modules in the background. It ends with this script, and an error of it ends the script. */
export function start(name, args, env = {}, stdio = "inherit") {
  mkdirSync(LOCAL, { recursive: true });
  const child = spawn(bin(name), args, { cwd: ROOT, stdio, env: { ...ENV, ...env }, detached: true });
  child.on("exit", (code) => {
    if (code) fail(`${name} ended by itself.`);
  });
  process.on("exit", () => {
    try {
      process.kill(-child.pid, "SIGTERM");
    } catch {}
  });
  for (const signal of ["SIGINT", "SIGTERM"]) process.on(signal, () => process.exit(0));
  return child;
}

export const isTaken = (port) =>
  new Promise((resolve) => {
    const socket = connect({ port: Number(port), host: "localhost" });
    socket.once("connect", () => {
      socket.destroy();
      resolve(true);
    });
    socket.once("error", () => resolve(false));
  });

/** Ends the script if one of these ports is in use, and names the command that takes free ones. */
export async function expectFreePorts(ports) {
  const taken = [];
  const free = { ...ports };
  for (const [setting, port] of Object.entries(ports)) {
    while (await isTaken(free[setting])) free[setting] = Number(free[setting]) + 10;
    if (free[setting] !== port) taken.push(port);
  }
  if (taken.length === 0) return;
  const settings = Object.entries(free).map(([setting, port]) => `${setting}=${port}`);
  fail(`In use: port ${taken.join(" and ")}. Choose others: ${settings.join(" ")} npm start`);
}

export async function untilAnswers(url, seconds = 120) {
  for (const end = Date.now() + seconds * 1000; Date.now() < end; ) {
    try {
      if ((await fetch(url)).status < 500) return;
    } catch {}
    await new Promise((resolve) => setTimeout(resolve, 200));
  }
  fail(`Nothing answered at ${url} within ${seconds} seconds.`);
}

export function fail(message) {
  console.error(`\n${message}`);
  process.exit(1);
}
