import type { Activities } from "./activities";
import type { Fabric } from "./fabric";
import { nodes } from "./fabric";
import type { Callback, Dialog, Host, Payload, Socket } from "./host";
import { guarded, later, type Runtime } from "./runtime";

type Module = Record<string, unknown>;
type Emit = (name: string, payload?: Payload | unknown[]) => void;

interface OpenDialog extends Dialog {
  onAction: (action: string, button: number) => void;
}

const BUTTONS = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 } as const;
const SCALE = 2.625;

/** The modules of React Native itself, and of the libraries that reach their native side as it does. */
export function createReactModules(
  host: Host,
  fabric: Fabric,
  runtime: Runtime,
  activities: Activities,
  further: Record<string, Module>,
) {
  const { emit } = runtime;
  const { settings, linked } = host;
  const { width, height, insets, fontScale } = settings;
  const constants = (given: Module) => ({ getConstants: () => given });
  const dialogs: OpenDialog[] = [];
  const sockets = createSockets(host, emit);
  let exits = 0;

  const window = { width, height, scale: SCALE, fontScale };
  const physical = { ...window, width: width * SCALE, height: height * SCALE, densityDpi: 160 * SCALE };
  const [major, minor, patch] = settings.versions.reactNative.split(".").map(Number);
  const appState = () => (runtime.isPaused() ? "background" : "active");
  const isOff = (callback: Callback) => callback(false);

  const modules: Record<string, Module> = {
    PlatformConstants: constants({
      isTesting: false,
      reactNativeVersion: { major, minor, patch },
      Version: 35,
      Release: "15",
      Serial: "unknown",
      Fingerprint: "played",
      Model: "Pixel 8",
      Brand: "google",
      Manufacturer: "Google",
      uiMode: "normal",
    }),
    DeviceInfo: constants({
      Dimensions: { window, screen: window, windowPhysicalPixels: physical, screenPhysicalPixels: physical },
      isEdgeToEdge: true,
    }),
    I18nManager: constants({ isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: "en_US" }),
    AppState: {
      getConstants: () => ({ initialAppState: appState() }),
      getCurrentAppState: (success: Callback) => success({ app_state: appState() }),
    },
    Appearance: { getColorScheme: () => settings.colorScheme },
    SourceCode: constants({ scriptURL: "file:///data/app/assets/index.android.bundle" }),
    StatusBarManager: constants({ HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 }),
    ExceptionsManager: {
      reportException: (error: unknown) => host.fault("exception", error),
      reportFatalException: (message: string, stack: unknown) => host.fault("exception", { message, stack }),
      reportSoftException: (message: string, stack: unknown) => host.fault("exception", { message, stack }),
    },
    AccessibilityInfo: {
      isReduceMotionEnabled: isOff,
      isTouchExplorationEnabled: isOff,
      isInvertColorsEnabled: isOff,
      isHighTextContrastEnabled: isOff,
      isGrayscaleEnabled: isOff,
      isAccessibilityServiceEnabled: isOff,
      getRecommendedTimeoutMillis: (ms: number, callback: Callback) => callback(ms),
    },
    DeviceEventManager: { invokeDefaultBackPressHandler: () => void exits++ },
    IntentAndroid: {
      getInitialURL: () => Promise.resolve(settings.link ?? null),
      canOpenURL: () => Promise.resolve(true),
      openURL: (url: string) => {
        host.handOver(url);
        return Promise.resolve(true);
      },
      openSettings: () => {
        host.handOver("settings:");
        return Promise.resolve(true);
      },
      sendIntent: (action: string) => {
        host.handOver(action);
        return Promise.resolve();
      },
    },
    PermissionsAndroid: {
      checkPermission: (name: string) => later(host, () => host.isGranted(name)),
      shouldShowRequestPermissionRationale: () => Promise.resolve(false),
      requestPermission: async (name: string) => (await activities.ask([name]))[name],
      requestMultiplePermissions: activities.ask,
    },
    DialogManagerAndroid: {
      ...constants({ buttonClicked: "buttonClicked", dismissed: "dismissed", ...BUTTONS }),
      showAlert: (dialog: Dialog, _onError: Callback, onAction: OpenDialog["onAction"]) =>
        void dialogs.push({ ...dialog, onAction }),
    },
    ImageLoader: {
      getSize: () => Promise.resolve({ width: 100, height: 100 }),
      getSizeWithHeaders: () => Promise.resolve({ width: 100, height: 100 }),
      prefetchImage: () => Promise.resolve(true),
      queryCache: () => Promise.resolve({}),
    },
    BlobModule: constants({ BLOB_URI_SCHEME: "content", BLOB_URI_HOST: null }),
    NativeMicrotasksCxx: {
      queueMicrotask: (callback: Callback) =>
        void Promise.resolve().then(guarded(host, "microtask", callback)),
    },
    NativeIdleCallbacksCxx: {
      requestIdleCallback: (callback: Callback) =>
        host.setTimeout(
          guarded(host, "idle", () => callback({ didTimeout: false, timeRemaining: () => 40 })),
          1,
        ),
      cancelIdleCallback: host.clear,
    },
    NativePerformanceCxx: {
      now: host.stopwatch,
      timeOrigin: () => 0,
      getMarkTime: () => 0,
      getEntries: () => [],
      getEntriesByName: () => [],
      getEntriesByType: () => [],
      getEventCounts: () => [],
      getSimpleMemoryInfo: () => ({}),
      getReactNativeStartupTiming: () => ({}),
      getSupportedPerformanceEntryTypes: () => ["mark", "measure"],
      createObserver: () => ({}),
      takeRecords: () => [],
      getDroppedEntriesCount: () => 0,
    },
    NativeDOMCxx: createDocument(fabric),
    NativeAnimatedModule: createAnimated(host),
    Networking: createNetworking(host, emit),
    WebSocketModule: sockets.module,
    UIManager: {
      ...constants({}),
      getConstantsForViewManager: () => ({}),
      getDefaultEventTypes: () => [],
    },
    RNShare: {
      ...constants({}),
      open: (options: Payload) => {
        host.handOver(`share:${options.message ?? options.url ?? ""}`);
        // The same for every choice: the library hears of it by a receiver that no manifest names.
        return activities.inFront(() => ({ success: false, message: "CANCELED" }));
      },
    },
    RNCSafeAreaContext: constants({
      initialWindowMetrics: { insets, frame: { x: 0, y: 0, width, height } },
    }),
    KeyboardController: {
      ...constants({}),
      viewPositionInWindow: () => Promise.resolve({ x: 0, y: 0, width: 0, height: 0 }),
    },
    RNGestureHandlerModule: { install: () => true },
    ...further,
  };

  /** A member that nobody plays answers nothing, as long as the library's specification names it. */
  function complete(name: string, played: Module): Module {
    const members = new Set([
      ...(linked.reactModules[name]?.methods ?? []),
      "addListener",
      "removeListeners",
    ]);
    return new Proxy(played, {
      get(target, member) {
        if (typeof member !== "string" || member in target) return Reflect.get(target, member);
        if (member === "getConstants") return () => ({});
        if (!members.has(member)) {
          host.note(`${name}.${member} doesn't exist`);
          return undefined;
        }
        return () => undefined;
      },
    });
  }

  const made = new Map<string, Module | null>();
  function moduleOf(name: string): Module | null {
    const known = made.get(name);
    if (known !== undefined) return known;
    const isLinked = linked.reactModules[name]?.isThere ?? linked.reactNames.includes(name);
    if (!isLinked) host.note(`${name} isn't linked`);
    const module = isLinked ? complete(name, modules[name] ?? {}) : null;
    made.set(name, module);
    return module;
  }

  return {
    proxy: new Proxy(
      {},
      { get: (_, name) => (typeof name === "string" ? moduleOf(name) : undefined), has: () => true },
    ),
    /** How often Back found nothing more in the app, which then made room for the home screen. */
    exits: () => exits,
    changeNetwork: sockets.changeNetwork,
    dialogs: () => dialogs.map(({ title = "", message = "" }) => ({ title, message })),
    /** Presses a button of the newest dialog, which is then gone. */
    pressInDialog(text: string) {
      const dialog = dialogs.at(-1);
      const button = Object.entries(BUTTONS).find(([name]) => dialog?.[name as keyof Dialog] === text);
      if (!dialog || !button) throw new Error(`No dialog has a button ${text}`);
      dialogs.pop();
      dialog.onAction("buttonClicked", button[1]);
    },
  };
}

const createDocument = (fabric: Fabric): Module => ({
  compareDocumentPosition: () => 1,
  getChildNodes: (reference: object) => {
    const node = nodes.get(reference);
    return node ? fabric.childrenOf(node) : [];
  },
  getParentNode: (reference: object) => {
    const node = nodes.get(reference);
    return node ? fabric.parentOf(node) : null;
  },
  isConnected: (reference: object) => Boolean(nodes.get(reference)?.family.current),
  getBorderWidth: () => [0, 0, 0, 0],
  getBoundingClientRect: (reference: object) => fabric.rectOf(reference) ?? [0, 0, 0, 0],
  getInnerSize: (reference: object) => fabric.rectOf(reference)?.slice(2) ?? [0, 0],
  getScrollPosition: () => [0, 0],
  getScrollSize: (reference: object) => fabric.rectOf(reference)?.slice(2) ?? [0, 0],
  getTagName: (reference: object) => `RN:${nodes.get(reference)?.view}`,
  getTextContent: () => "",
  getOffset: () => [null, 0, 0],
  linkRootNode: () => null,
  measure: fabric.manager.measure,
  measureInWindow: fabric.manager.measureInWindow,
  measureLayout: fabric.manager.measureLayout,
  setNativeProps: fabric.manager.setNativeProps,
});

interface AnimationConfig {
  type: string;
  frames?: number[];
  toValue?: number;
  iterations?: number;
}

/** React Native's Animated: jumps to the end of each animation when its time has passed. */
function createAnimated(host: Host): Module {
  const values = new Map<number, number>();
  const played: Module = {
    startAnimatingNode(_id: number, node: number, config: AnimationConfig, callback?: Callback) {
      const { type, frames = [], toValue, iterations } = config;
      if (iterations === -1) return;
      const end = () => {
        if (toValue !== undefined) values.set(node, toValue);
        callback?.({ finished: true, value: toValue ?? 0 });
      };
      host.setTimeout(guarded(host, "animation", end), type === "frames" ? frames.length * 16 : 300);
    },
    getValue: (node: number, callback: Callback) => callback(values.get(node) ?? 0),
    // Without it, the library calls each operation by itself.
    queueAndExecuteBatchedOperations: undefined,
  };
  return played;
}

/** XMLHttpRequest. */
function createNetworking(host: Host, emit: Emit): Module {
  const open = new Set<number>();
  return {
    sendRequest(
      method: string,
      url: string,
      id: number,
      headers: [string, string][],
      data: { string?: string } | null,
      responseType: string,
    ) {
      open.add(id);
      host.fetch({ method, url, headers, body: data?.string }, (error, answer) => {
        if (!open.delete(id)) return;
        if (answer) {
          const { status, text, base64 } = answer;
          emit("didReceiveNetworkResponse", [id, status, Object.fromEntries(answer.headers), url]);
          emit("didReceiveNetworkData", [id, responseType === "text" ? text : base64]);
        }
        emit("didCompleteNetworkResponse", [id, error, false]);
      });
    },
    abortRequest: (id: number) => void open.delete(id),
    clearCookies: (callback: Callback) => {
      host.storage.cookies = "";
      callback(true);
    },
  };
}

function createSockets(host: Host, emit: Emit) {
  const sockets = new Map<number, Socket>();
  let isOnline = true;
  const tell = (isConnected: boolean) =>
    (globalThis.expo.modules.ExpoNetwork as unknown as { emit(event: string, state: object): void }).emit(
      "onNetworkStateChanged",
      { type: isConnected ? "CELLULAR" : "NONE", isConnected, isInternetReachable: isConnected },
    );
  const module: Module = {
    connect(
      url: string,
      protocols: string[] | null,
      options: { headers?: Record<string, string> } | null,
      id: number,
    ) {
      const fail = (message: string) => emit("websocketFailed", { id, message });
      if (!isOnline) return void host.setTimeout(() => fail("Unable to resolve host"), 10);
      // Once the network has gone, nothing comes from the other end any more.
      const whileThere =
        <T extends unknown[]>(tellApp: (...values: T) => void) =>
        (...values: T) =>
          void (sockets.has(id) && tellApp(...values));
      const socket = host.openSocket(url, protocols ?? [], options?.headers ?? {}, {
        open: whileThere((protocol) => emit("websocketOpen", { id, protocol })),
        message: whileThere((data) => emit("websocketMessage", { id, data, type: "text" })),
        close: whileThere((code, reason) => emit("websocketClosed", { id, code, reason })),
        fail: whileThere(fail),
      });
      sockets.set(id, socket);
    },
    send: (message: string, id: number) => sockets.get(id)?.send(message),
    close: (code: number, reason: string, id: number) => sockets.get(id)?.close(code, reason),
  };
  return {
    module,
    /** Out of one network and, after a while, into the next. */
    changeNetwork(ms = 3000) {
      isOnline = false;
      const broken = [...sockets];
      sockets.clear();
      for (const [id, socket] of broken) {
        socket.terminate();
        emit("websocketFailed", { id, message: "Software caused connection abort" });
      }
      tell(false);
      host.setTimeout(() => {
        isOnline = true;
        tell(true);
      }, ms);
    },
  };
}
