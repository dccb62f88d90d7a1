import type { Linked } from "../linked";
import type { ViewNode } from "../screen";
import type { Storage } from "../storage";
import type { Response } from "../tray";

export type Payload = Record<string, unknown>;
export type Callback = (...values: unknown[]) => unknown;

export interface Request {
  method: string;
  url: string;
  headers?: Iterable<[string, string]>;
  body?: string | Uint8Array | null;
  redirect?: RequestRedirect;
  credentials?: RequestCredentials;
}

export interface Answer {
  status: number;
  statusText: string;
  url: string;
  headers: [string, string][];
  text: string;
  base64: string;
}

export interface Socket {
  send(message: string): void;
  close(code?: number, reason?: string): void;
  terminate(): void;
}

export interface SocketEvents {
  open(protocol: string): void;
  message(data: string): void;
  close(code: number, reason: string): void;
  fail(message: string): void;
}

export interface Statement {
  columns(): string[];
  run(
    bound: [name: string, value: unknown][],
    isNamed: boolean,
  ): { rows: unknown[][]; changes: number; lastInsertRowId: number };
}

export interface Database {
  exec(source: string): void;
  prepare(source: string): Statement;
  inTransaction(): boolean;
  close(): void;
}

/** How React Native's dialog describes itself. */
export interface Dialog {
  title?: string;
  message?: string;
  buttonPositive?: string;
  buttonNegative?: string;
  buttonNeutral?: string;
}

/** What the user hears and feels, and the switch at the phone's side. */
export interface Ringer {
  isSilent: boolean;
  sound?: string;
  isBuzzing: boolean;
}

/** What this machine does for the played phone, whose native side runs in the app's own engine. */
export interface Host {
  linked: Linked;
  storage: Storage;
  settings: {
    width: number;
    height: number;
    insets: { top: number; right: number; bottom: number; left: number };
    fontScale: number;
    colorScheme: "light" | "dark";
    /** A maker's Android that draws no frames for an app behind others: its timers stand still, whatever task lasts. */
    stopsFrames?: boolean;
    clock: { timeZone: string; uses24hourClock: boolean };
    /** The link that opened the app. */
    link?: string;
    /** The answer to a notification that opened it. */
    response?: Response;
    /** The app's configuration, as the build puts it into the app. */
    manifest: object;
    versions: { reactNative: string; nitro: string; worklets: string; reanimated: string };
  };
  /** The engine of the UI thread. */
  ui: unknown;
  evaluateOnUI(code: string, name: string): unknown;
  /** The scripts that react-native-worklets' C++ gives to every new engine. */
  unpackers: Record<string, string>;

  now(): number;
  /** What the app measures pauses with. A test may stop it. */
  stopwatch(): number;
  setTimeout(callback: Callback, delay: number): number;
  setInterval(callback: Callback, delay: number): number;
  clear(timer: number): void;

  log(message: string): void;
  /** Something that the app asked for and the phone lacks, or that nobody plays yet. */
  note(what: string): void;
  /** An error that the app reports, or that ends it. */
  fault(what: string, error: unknown): void;

  /** Lays the views out and answers those that have moved or changed their size. */
  layout(views: ViewNode[]): ViewNode[];
  uuid(): string;
  randomBytes<T extends Uint8Array>(array: T): T;
  toBase64(text: string, encoding: "utf8" | "latin1"): string;
  fromBase64(text: string): string;
  /** Fills an array of the app's own engine. */
  bytes(base64: string, ArrayType: Uint8ArrayConstructor): Uint8Array<ArrayBuffer>;
  fetch(request: Request, done: (error: string | null, answer?: Answer) => void): void;
  openSocket(url: string, protocols: string[], headers: Record<string, string>, on: SocketEvents): Socket;
  openDatabase(file: string): Database;
  isGranted(permission: string): boolean;
  askPermission(permission: string): string;
  ringer: Ringer;
  /** A link or a file that goes to another app. */
  handOver(what: string): void;
}
