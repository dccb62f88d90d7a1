import type { Callback, Host, Payload } from "./host";
import { createTimers } from "./timers";

/** Reports what a task throws: it would end a released app. */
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

const SHORT_ABSENCE_MS = 700;

export type Runtime = ReturnType<typeof installRuntime>;

/** The globals that the native side puts into the engine before the bundle runs. */
export function installRuntime(host: Host) {
  const callable = new Map<string, () => Record<string, (...values: unknown[]) => void>>();
  const timers = createTimers(host);
  const tasks = new Map<number, Callback | undefined>();
  let lastTask = 0;
  let pausedAt = 0;
  const timer =
    (what: string, start: typeof timers.once) =>
    (callback: Callback, delay: number, ...values: unknown[]) =>
      start(
        guarded(host, what, () => callback(...values)),
        delay,
      );
  const frame = timer("frame", timers.once);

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

  type Wanted = [Intl.LocalesArgument?, Intl.DateTimeFormatOptions?];
  /** Each asks Android for the time zone when it is made, while every Date keeps that of the start. */
  const format = (Format: typeof Intl.DateTimeFormat, [locales, options]: Wanted) =>
    new Format(locales, { timeZone: host.settings.clock.timeZone, ...options });
  const DateTimeFormat = new Proxy(Intl.DateTimeFormat, {
    construct: (Format, wanted) => format(Format, wanted as Wanted),
    apply: (Format, _, wanted) => format(Format, wanted as Wanted),
  });
  Object.assign(Intl, { DateTimeFormat });

  Object.assign(globalThis, {
    RN$Bridgeless: true,
    nativeLoggingHook: host.log,
    nativePerformanceNow: host.stopwatch,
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
    setTimeout: timer("timeout", timers.once),
    setInterval: timer("interval", timers.repeatedly),
    clearTimeout: timers.clear,
    clearInterval: timers.clear,
    requestAnimationFrame: (callback: Callback) => frame(() => callback(host.now()), 16),
    cancelAnimationFrame: timers.clear,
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
  const emit = (name: string, payload?: Payload | unknown[]) =>
    void callable.get("RCTDeviceEventEmitter")?.().emit?.(name, payload);

  return {
    emit,
    isPaused: timers.isPaused,
    /** As ProcessLifecycleOwner, which takes a short absence for none. */
    isAway: () => timers.isPaused() && host.now() - pausedAt >= SHORT_ABSENCE_MS,
    /** The app comes to the front, or makes room for another one. */
    show(isShown: boolean): void {
      if (!isShown && !timers.isPaused()) pausedAt = host.now();
      timers.pause(!isShown);
      emit("appStateDidChange", { app_state: isShown ? "active" : "background" });
    },
    /** As HeadlessJsTaskContext. */
    startTask(key: string, data: Payload, onFinished?: Callback): void {
      tasks.set(++lastTask, onFinished);
      timers.taskStarted(lastTask);
      callable.get("AppRegistry")?.().startHeadlessTask?.(lastTask, key, data);
    },
    finishTask(id: number): void {
      timers.taskFinished(id);
      const onFinished = tasks.get(id);
      tasks.delete(id);
      onFinished?.();
    },
  };
}
