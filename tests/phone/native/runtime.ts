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

export type Runtime = ReturnType<typeof installRuntime>;

/** The globals that the native side puts into the engine before the bundle runs. */
export function installRuntime(host: Host) {
  const callable = new Map<string, () => Record<string, (...values: unknown[]) => void>>();
  // As JavaTimerManager: while the activity is paused, the app's timers fire only as long as a headless task lasts.
  let isPaused = false;
  const tasks = new Map<number, Callback | undefined>();
  const due = new Map<number, Callback>();
  let lastTask = 0;
  const canFire = () => !isPaused || (tasks.size > 0 && !host.settings.stopsFrames);
  const catchUp = () => {
    if (!canFire()) return;
    const fired = [...due.values()];
    due.clear();
    for (const callback of fired) callback();
  };
  const timer =
    (what: string, start: Host["setTimeout"]) =>
    (callback: Callback, delay: number, ...values: unknown[]) => {
      const fire = guarded(host, what, () => callback(...values));
      const id = start(() => void (canFire() ? fire() : due.set(id, fire)), delay);
      return id;
    };
  const clear = (id: number) => {
    due.delete(id);
    host.clear(id);
  };
  const frame = timer("frame", host.setTimeout);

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
    clearTimeout: clear,
    clearInterval: clear,
    requestAnimationFrame: (callback: Callback) => frame(() => callback(host.now()), 16),
    cancelAnimationFrame: clear,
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

  return {
    /** As the native side emits an event. */
    emit(name: string, payload?: Payload | unknown[]) {
      if (name === "appStateDidChange") {
        isPaused = (payload as { app_state: string }).app_state !== "active";
        catchUp();
      }
      callable.get("RCTDeviceEventEmitter")?.().emit?.(name, payload);
    },
    isPaused: () => isPaused,
    /** As HeadlessJsTaskContext. */
    startTask(key: string, data: Payload, onFinished?: Callback) {
      tasks.set(++lastTask, onFinished);
      callable.get("AppRegistry")?.().startHeadlessTask?.(lastTask, key, data);
      catchUp();
    },
    finishTask(id: number) {
      const onFinished = tasks.get(id);
      tasks.delete(id);
      onFinished?.();
    },
  };
}
