import type { ViewNode } from "../screen";
import { type Fabric, nodes } from "./fabric";
import type { Callback, Host, Payload } from "./host";
import { guarded } from "./runtime";

/** The globals of an engine that copies are built with; the last ones come from the library's own scripts. */
interface Globals {
  Object: ObjectConstructor;
  Array: ArrayConstructor;
  Map: MapConstructor;
  Set: SetConstructor;
  __valueUnpacker(value: unknown, kind: string, name?: string): unknown;
  __customSerializableUnpacker(value: unknown, typeId: number): unknown;
  __shareableHostUnpacker(initial: unknown, decorate: unknown): unknown;
  __shareableGuestUnpacker(runtimeId: number, reference: object, decorate: unknown): unknown;
  __synchronizableUnpacker(reference: object): unknown;
  __runTimeoutCallback(id: number): void;
  _microtaskQueueFinalizers: (() => void)[];
}

/** A value on its way from one engine to the other. */
interface Serializable {
  copyTo(engine: Globals): unknown;
  isRemoteFunction?: true;
  /** What a synchronizable holds now. */
  held?: Serializable;
}

interface Worklet {
  __workletHash?: number;
  __init?: unknown;
}

/**
 * react-native-worklets: a second engine for the UI thread, and the copies by which values reach it. It follows the
 * library's own C++ (Common/cpp/worklets/SharedItems), so that a worklet that uses what it can't reach fails here too.
 */
export function createWorklets(host: Host) {
  const js = globalThis as unknown as Globals;
  const ui = host.ui as Globals;
  const serializables = new WeakMap<object, Serializable>();

  const refer = (engine: Globals, serializable: Serializable): object => {
    const reference = Object.assign(new engine.Object(), { __serializableRef: true });
    serializables.set(reference, serializable);
    return reference;
  };
  const extract = (value: unknown): Serializable => {
    if (value === undefined) return scalar(undefined);
    const found = serializables.get(value as object);
    if (!found)
      throw new Error(
        "[Worklets] Attempted to extract from an Object that wasn't converted to a Serializable.",
      );
    return found;
  };

  const scalar = (value: unknown): Serializable => ({ copyTo: () => value });
  const arrayOf = (values: Iterable<unknown>) => {
    const items = Array.from(values, extract);
    return {
      copyTo(engine: Globals) {
        const array = new engine.Array<unknown>();
        for (const item of items) array.push(item.copyTo(engine));
        return array;
      },
    };
  };
  const objectOf = (object: object, source = object): Serializable => {
    const entries: [string, Serializable][] = [];
    // Inherited members count as well.
    for (const key in object) entries.push([key, extract(Reflect.get(object, key))]);
    const node = nodes.get(source);
    return {
      copyTo(engine) {
        const copy = new engine.Object() as Payload;
        if (node) nodes.set(copy, node);
        for (const [key, value] of entries) copy[key] = value.copyTo(engine);
        return copy;
      },
    };
  };
  /** One copy for each engine. */
  const retained = (inner: Serializable): Serializable => {
    const copies = new Map<Globals, unknown>();
    return {
      copyTo(engine) {
        if (!copies.has(engine)) copies.set(engine, inner.copyTo(engine));
        return copies.get(engine);
      },
    };
  };
  const workletOf = (worklet: object): Serializable => {
    const inner = objectOf(worklet);
    return { copyTo: (engine) => engine.__valueUnpacker(inner.copyTo(engine), "Worklet") };
  };
  const functionOf = (home: Globals, fn: Callback): Serializable => {
    const self: Serializable = {
      isRemoteFunction: true,
      copyTo: (engine) => (engine === home ? fn : refer(engine, self)),
    };
    return self;
  };
  const initializerOf = (object: object): Serializable => {
    const inner = objectOf(object);
    return retained({ copyTo: (engine) => engine.__valueUnpacker(inner.copyTo(engine), "Handle") });
  };

  /** What both engines make copies with. */
  const makers = (engine: Globals) => {
    const make =
      <T extends unknown[]>(build: (...values: T) => Serializable) =>
      (...values: T) =>
        refer(engine, build(...values));
    const clone = (value: unknown): object => {
      if (value === null || (typeof value !== "object" && typeof value !== "function"))
        return refer(engine, scalar(typeof value === "symbol" ? String(value) : value));
      const { __workletHash, __init } = value as Worklet;
      if (__workletHash !== undefined) return refer(engine, workletOf(value));
      if (__init !== undefined) return refer(engine, initializerOf(value));
      if (typeof value === "function") return refer(engine, functionOf(engine, value as Callback));
      if (serializables.has(value)) return value;
      return refer(engine, Array.isArray(value) ? arrayOf(value) : objectOf(value));
    };
    return {
      createSerializable: clone,
      createSerializableString: make(scalar),
      createSerializableNumber: make(scalar),
      createSerializableBoolean: make(scalar),
      createSerializableBigInt: make(scalar),
      createSerializableUndefined: make(() => scalar(undefined)),
      createSerializableNull: make(() => scalar(null)),
      createSerializableObject: make((object: object, isRetained: boolean, source?: object) =>
        isRetained ? retained(objectOf(object, source)) : objectOf(object, source),
      ),
      createSerializableHostObject: make(scalar),
      createSerializableArray: make((values: unknown[], isRetained: boolean) =>
        isRetained ? retained(arrayOf(values)) : arrayOf(values),
      ),
      createSerializableMap: make((keys: unknown[], values: unknown[]) => {
        const [all, theirs] = [arrayOf(keys), arrayOf(values)];
        return {
          copyTo(target) {
            const copies = theirs.copyTo(target);
            return new target.Map(all.copyTo(target).map((key, index) => [key, copies[index]]));
          },
        };
      }),
      createSerializableSet: make((values: unknown[]) => {
        const items = arrayOf(values);
        return { copyTo: (target) => new target.Set(items.copyTo(target)) };
      }),
      createSerializableInitializer: make(initializerOf),
      createSerializableFunction: make((fn: Callback) => functionOf(engine, fn)),
      createSerializableWorklet: make(workletOf),
      createSerializableTurboModuleLike: make((members: object) => objectOf(members)),
    };
  };

  function onUI<T>(what: string, task: () => T): T | undefined {
    try {
      return task();
    } catch (error) {
      host.fault(`UI thread, ${what}`, error);
    }
  }
  const run = (worklet: Serializable) => onUI("worklet", () => (worklet.copyTo(ui) as Callback)());
  const schedule = (reference: object) => {
    const worklet = extract(reference);
    host.setTimeout(() => run(worklet), 0);
  };
  const runSync = (reference: object) => {
    const result = run(extract(reference));
    return result === undefined ? undefined : extract(result).copyTo(js);
  };

  const proxy = (engine: Globals) => ({
    ...makers(engine),
    createCustomSerializable: (data: object, typeId: number) =>
      refer(engine, {
        copyTo: (target) => target.__customSerializableUnpacker(extract(data).copyTo(target), typeId),
      }),
    createShareable(_runtime: number, initial: object, _sync: boolean, hosting: object, visiting: object) {
      const hosted = retained({
        copyTo: () => ui.__shareableHostUnpacker(extract(initial).copyTo(ui), extract(hosting).copyTo(ui)),
      });
      const self: Serializable = {
        copyTo: (target) =>
          target === ui
            ? hosted.copyTo(ui)
            : target.__shareableGuestUnpacker(1, refer(target, self), extract(visiting).copyTo(target)),
      };
      return refer(engine, self);
    },
    createSynchronizable(value: object) {
      const self: Serializable = {
        held: extract(value),
        copyTo: (target) => target.__synchronizableUnpacker(refer(target, self)),
      };
      return refer(engine, self);
    },
    synchronizableGetDirty: (reference: object) => extract(reference).held?.copyTo(engine),
    synchronizableGetBlocking: (reference: object) => extract(reference).held?.copyTo(engine),
    synchronizableSetBlocking: (reference: object, value: object) => {
      extract(reference).held = extract(value);
    },
    synchronizableLock() {},
    synchronizableUnlock() {},
    scheduleOnUI: schedule,
    runOnUISync: runSync,
    // There is but one engine beside React's.
    runOnRuntimeSyncWithId: (_id: number, reference: object) => runSync(reference),
    scheduleOnRuntimeWithId: (_id: number, reference: object) => schedule(reference),
    reportFatalErrorOnJS: (message: string, stack: string) => host.fault("worklet", { message, stack }),
    registerCustomSerializable() {},
    getStaticFeatureFlag: () => false,
    setDynamicFeatureFlag() {},
    getUIRuntimeHolder: () => ({}),
    getUISchedulerHolder: () => ({}),
  });

  /** Calls back into React's engine. */
  const callJS = (fn: () => Callback, values?: unknown) => {
    const copies = values === undefined ? [] : (extract(values).copyTo(js) as unknown[]);
    host.setTimeout(
      guarded(host, "call from a worklet", () => fn()(...copies)),
      0,
    );
  };

  function prepareUI(): void {
    const renamed = Object.entries(makers(ui)).map(([name, make]) => [`_${name}`, make]);
    Object.assign(ui, Object.fromEntries(renamed), {
      __RUNTIME_KIND: 2,
      _WORKLET: true,
      _UI: true,
      _LABEL: "UI",
      _IS_FABRIC: true,
      __DEV__: false,
      __workletsModuleProxy: proxy(ui),
      _log: (value: unknown) => host.log(String(value)),
      _toString: String,
      _beginSection() {},
      _endSection() {},
      performance: { now: host.now },
      requestAnimationFrame: (callback: Callback) =>
        host.setTimeout(() => onUI("animation frame", () => callback(host.now())), 16),
      _scheduleTimeoutCallback: (delay: number, id: number) =>
        host.setTimeout(() => onUI("timeout", () => ui.__runTimeoutCallback(id)), delay),
      _scheduleRemoteFunctionOnJS(fn: object, values?: unknown) {
        const remote = extract(fn);
        if (!remote.isRemoteFunction)
          throw new Error(
            "[Worklets] Incompatible object passed to scheduleOnJS. It is only allowed to schedule worklets or functions defined on the React Native JS runtime this way.",
          );
        callJS(() => remote.copyTo(js) as Callback, values);
      },
      _scheduleHostFunctionOnJS: (fn: Callback, values?: unknown) => callJS(() => fn, values),
      _createSerializableSynchronizable: (value: unknown) => value,
    });
    for (const [name, code] of Object.entries(host.unpackers)) host.evaluateOnUI(code, name);
  }

  const handlers = new Map<number, { handler: Serializable; name: string; tag: number }>();

  /** react-native-reanimated's own additions. */
  function installReanimated(fabric: Fabric) {
    let lastId = 0;
    Object.assign(ui, {
      _updateProps(operations: { shadowNodeWrapper: object; updates: Payload }[]) {
        for (const { shadowNodeWrapper, updates } of operations) {
          const current: ViewNode | null | undefined = nodes.get(shadowNodeWrapper)?.family.current;
          if (current) Object.assign(current.props, updates);
        }
      },
      _dispatchCommand() {},
      _measure(node: object) {
        const rect = fabric.rectOf(node);
        if (!rect) return null;
        const [x, y, width, height] = rect;
        return { x, y, width, height, pageX: x, pageY: y };
      },
      _getAnimationTimestamp: host.now,
      _notifyAboutProgress() {},
      _notifyAboutEnd() {},
      _setGestureState() {},
      _obtainProp: () => "",
    });
    ui._microtaskQueueFinalizers.push(() => {});
    Object.assign(globalThis, {
      _REANIMATED_IS_REDUCED_MOTION: false,
      _REANIMATED_VERSION_CPP: host.settings.versions.reanimated,
      _WORKLET_RUNTIME: new ArrayBuffer(8),
      __reanimatedModuleProxy: {
        registerEventHandler(handler: object, name: string, tag: number) {
          handlers.set(++lastId, { handler: extract(handler), name, tag });
          return lastId;
        },
        unregisterEventHandler: (id: number) => void handlers.delete(id),
        getViewProp: () => Promise.resolve(""),
        registerSensor: () => -1,
        unregisterSensor() {},
        getStaticFeatureFlag: () => false,
        setDynamicFeatureFlag() {},
        subscribeForKeyboardEvents: () => ++lastId,
        unsubscribeFromKeyboardEvents() {},
        configureLayoutAnimationBatch() {},
        setShouldAnimateExitingForTag() {},
        setViewStyle() {},
        markNodeAsRemovable() {},
        unmarkNodeAsRemovable() {},
        registerCSSKeyframes() {},
        unregisterCSSKeyframes() {},
        applyCSSAnimations() {},
        unregisterCSSAnimations() {},
        runCSSTransition() {},
        unregisterCSSTransition() {},
        getSettledUpdates: () => [],
      },
    });
    return true;
  }

  return {
    /** Every event of a view passes Reanimated first, whose handlers run on the UI thread. */
    handleEvent(tag: number, type: string, payload: Payload) {
      const eventName = type.replace(/^top/, "on");
      for (const { handler, name, tag: wanted } of [...handlers.values()]) {
        if (name !== eventName || (wanted !== -1 && wanted !== tag)) continue;
        const event = host.evaluateOnUI(
          `(${JSON.stringify({ ...payload, eventName, target: tag })})`,
          "event",
        );
        onUI(`event ${name}`, () => (handler.copyTo(ui) as Callback)(host.now(), event));
      }
    },
    install() {
      prepareUI();
      Object.assign(globalThis, {
        __workletsModuleProxy: proxy(js),
        _WORKLETS_VERSION_CPP: host.settings.versions.worklets,
      });
      return true;
    },
    installReanimated,
  };
}
