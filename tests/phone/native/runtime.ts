import type { Callback, Host, Payload } from "./host";

/** What a task throws ends a released app. */
export const guarded =
  (host: Host, what: string, task: Callback): Callback =>
  (...values) => {
    try {
      return task(...values);
    } catch (error) {
      host.fault(what, error);
    }
  };

/** Answers a little later, as everything does that crosses to the native side. */
export const later = <T>(host: Host, work: () => T) =>
  new Promise<T>((resolve, reject) =>
    host.setTimeout(() => {
      try {
        resolve(work());
      } catch (error) {
        reject(error instanceof Error ? error : new Error((error as Error).message));
      }
    }, 0),
  );

/** The globals that the native side puts into the engine before the bundle runs. */
export function installRuntime(host: Host) {
  const callable = new Map<string, () => { emit(name: string, payload: unknown): void }>();
  const timer =
    (what: string, start: Host["setTimeout"]) =>
    (callback: Callback, delay: number, ...values: unknown[]) =>
      start(
        guarded(host, what, () => callback(...values)),
        delay,
      );

  class TextEncoder {
    encoding = "utf-8";
    encode(text = "") {
      return host.bytes(host.toBase64(String(text), "utf8"), Uint8Array);
    }
    encodeInto(text: string, target: Uint8Array) {
      const bytes = this.encode(text).subarray(0, target.length);
      target.set(bytes);
      return { read: text.length, written: bytes.length };
    }
  }

  Object.assign(globalThis, {
    RN$Bridgeless: true,
    nativeLoggingHook: host.log,
    nativePerformanceNow: host.now,
    TextEncoder,
    btoa: (text: unknown) => host.toBase64(String(text), "latin1"),
    atob: (text: unknown) => host.fromBase64(String(text)),
    HermesInternal: {
      hasPromise: () => true,
      enablePromiseRejectionTracker() {},
      useEngineQueue: () => true,
      getRuntimeProperties: () => ({ "OSS Release Version": "1.0.0", "Bytecode Version": 98 }),
      getInstrumentedStats: () => ({}),
      getEpilogues: () => [],
    },
    setTimeout: timer("timeout", host.setTimeout),
    setInterval: timer("interval", host.setInterval),
    clearTimeout: host.clear,
    clearInterval: host.clear,
    requestAnimationFrame: (callback: Callback) =>
      host.setTimeout(
        guarded(host, "frame", () => callback(host.now())),
        16,
      ),
    cancelAnimationFrame: host.clear,
    queueMicrotask: (callback: Callback) => void Promise.resolve().then(guarded(host, "microtask", callback)),
    RN$registerCallableModule: callable.set.bind(callable),
    RN$handleException: (error: unknown) => {
      host.fault("exception", error);
      return true;
    },
    RN$LegacyInterop_UIManager_getConstants: () => ({}),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: (name: string) => {
      host.note(`legacy view ${name}`);
      return null;
    },
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
    __nativeComponentRegistry__hasComponent: () => true,
  });

  /** As the native side emits an event. */
  return (name: string, payload?: Payload | unknown[]) =>
    callable.get("RCTDeviceEventEmitter")?.().emit(name, payload);
}
