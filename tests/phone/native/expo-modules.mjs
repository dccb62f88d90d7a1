import {
  EventEmitter,
  NativeModule,
  SharedObject,
  SharedRef,
} from "../../../node_modules/expo-modules-core/src/polyfill/CoreModule.ts";
import { note } from "./record.mjs";

/** The `expo` global: every module that is linked, with the members that its Kotlin definition names. */
export function installExpo(host) {
  const { linked } = host;
  const played = createPlayed(host);

  /** A member that Kotlin defines but no one plays here answers nothing. */
  const silent = (name, kind) =>
    kind === "async"
      ? () => {
          note("unplayed", name);
          return Promise.resolve(null);
        }
      : () => {
          note("unplayed", name);
          return undefined;
        };

  function complete(target, label, members, given = {}) {
    for (const [name, kind] of Object.entries(members.functions))
      target[name] = silent(`${label}.${name}`, kind);
    for (const name of members.properties) if (!(name in target)) target[name] = null;
    for (const name of Object.keys(given)) {
      if (!(name in target) && !members.functions[name]) note("played but not defined", `${label}.${name}`);
      Object.defineProperty(target, name, {
        ...Object.getOwnPropertyDescriptor(given, name),
        configurable: true,
      });
    }
  }

  const made = new Map();
  function moduleOf(name) {
    if (made.has(name)) return made.get(name);
    const definition = linked.expoModules[name];
    if (!definition) {
      note("expo module not linked", name);
      return undefined;
    }
    note("expo module", name);
    const module = new NativeModule();
    module.__expo_module_name__ = name;
    module.addListener = (event, listener) => {
      if (definition.events.length && !definition.events.includes(event))
        note("unknown event", `${name}.${event}`);
      return NativeModule.prototype.addListener.call(module, event, listener);
    };
    const { classes = {}, ...members } = played[name]?.(module) ?? {};
    complete(module, name, definition, members);
    for (const [label, own] of Object.entries(definition.classes)) {
      const Base = classes[label] ?? class extends SharedObject {};
      const missing = {
        functions: {},
        properties: own.properties.filter((property) => !(property in Base.prototype)),
      };
      for (const [member, kind] of Object.entries(own.functions))
        if (!(member in Base.prototype)) missing.functions[member] = kind;
      complete(Base.prototype, `${name}.${label}`, missing);
      module[label] = Base;
    }
    module.ViewPrototypes = {};
    made.set(name, module);
    return module;
  }

  const _views = { directEventTypes: {}, validAttributes: {} };
  globalThis.expo = {
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    modules: new Proxy(
      {},
      {
        get: (_target, name) => (typeof name === "string" ? moduleOf(name) : undefined),
        has: (_target, name) => name in linked.expoModules,
      },
    ),
    expoModulesCoreVersion: { version: "56.0.0", major: 56, minor: 0, patch: 0 },
    cacheDir: "/data/user/0/example.mavu.app/cache/",
    documentsDir: "/data/user/0/example.mavu.app/files/",
    uuidv4: () => host.uuid(),
    uuidv5: (name) => `v5-${name}`,
    getViewConfig(name, view) {
      const definition = linked.expoModules[name];
      const found = definition && (view ? definition.views[view] : Object.values(definition.views)[0]);
      if (!found) {
        note("expo view not linked", `${name}${view ? `.${view}` : ""}`);
        return null;
      }
      const registered = (event) => [`top${event.replace(/^on/, "")}`, { registrationName: event }];
      return {
        validAttributes: Object.fromEntries([...found.props, ...found.events].map((prop) => [prop, true])),
        directEventTypes: Object.fromEntries(found.events.map(registered)),
      };
    },
    reloadAppAsync: () => Promise.resolve(),
    installOnUIRuntime() {},
  };
  return { moduleOf };
}

function createPlayed(host) {
  const { settings } = host;
  const secure = host.secureStore;
  const promise =
    (work) =>
    (...args) =>
      new Promise((resolve, reject) =>
        host.setTimeout(() => {
          try {
            resolve(work(...args));
          } catch (error) {
            reject(error);
          }
        }, 0),
      );
  const checkKey = (key) => {
    if (typeof key !== "string" || !/^[\w.-]+$/.test(key))
      throw new Error(`Invalid key provided to SecureStore: ${key}`);
  };

  return {
    ExpoSecureStore: () => ({
      getValueWithKeyAsync: promise((key) => secure.get(key) ?? null),
      setValueWithKeyAsync: promise((value, key) => void secure.set(key, value)),
      getValueWithKeySync: (key) => {
        checkKey(key);
        return secure.get(key) ?? null;
      },
      setValueWithKeySync: (value, key) => {
        checkKey(key);
        secure.set(key, value);
      },
      deleteValueWithKeyAsync: promise((key) => void secure.delete(key)),
    }),
    ExpoCrypto: () => ({
      getRandomValues: (array) => host.randomBytes(array),
      getRandomBytes: (count) => host.randomBytes(new Uint8Array(count)),
      randomUUID: () => host.uuid(),
      digestStringAsync: promise((_algorithm, text) => text),
    }),
    ExpoLocalization: () => ({
      getLocales: () => [
        {
          languageTag: "en-US",
          languageCode: "en",
          regionCode: "US",
          languageRegionCode: "US",
          textDirection: "ltr",
          decimalSeparator: ".",
          digitGroupingSeparator: ",",
          measurementSystem: "us",
          currencyCode: "USD",
          currencySymbol: "$",
          temperatureUnit: "fahrenheit",
          languageScriptCode: null,
        },
      ],
      getCalendars: () => [
        { calendar: "gregory", timeZone: "America/New_York", uses24hourClock: false, firstWeekday: 1 },
      ],
    }),
    ExpoDevice: () => ({
      isDevice: true,
      brand: "google",
      manufacturer: "Google",
      modelName: "Pixel 8",
      deviceType: 1,
      totalMemory: 8e9,
      osName: "Android",
      osVersion: "15",
      deviceName: "Pixel 8",
      platformApiLevel: 35,
    }),
    ExpoApplication: () => ({
      applicationName: "Mavu",
      applicationId: "example.mavu.app",
      nativeApplicationVersion: "1.0.0",
      nativeBuildVersion: "1",
      androidId: "0123456789abcdef",
    }),
    ExponentConstants: () => ({
      executionEnvironment: "bare",
      manifest: settings.manifest,
      sessionId: "1",
      statusBarHeight: 24,
      systemFonts: [],
      getWebViewUserAgentAsync: promise(() => ""),
    }),
    ExpoFontLoader: () => ({
      getLoadedFonts: () => settings.fonts,
      loadAsync: promise((name) => {
        host.font(name);
      }),
    }),
    ExpoAsset: () => ({ downloadAsync: promise((url) => url) }),
    ExpoNetwork: () => ({
      getNetworkStateAsync: promise(() => ({ type: "WIFI", isConnected: true, isInternetReachable: true })),
      getIpAddressAsync: promise(() => "127.0.0.1"),
    }),
    ExpoLinking: () => ({ getLinkingURL: () => settings.initialURL ?? null }),
    ExpoUpdates: () => ({
      isEnabled: false,
      isEmergencyLaunch: false,
      isEmbeddedLaunch: false,
      isUsingEmbeddedAssets: false,
      updateId: null,
      channel: "",
      checkAutomatically: "ALWAYS",
      runtimeVersion: "",
      localAssets: {},
      manifestString: null,
      initialContext: {},
      launchDuration: null,
      commitTime: null,
      shouldDeferToNativeForAPIMethodAvailabilityInDevelopment: false,
    }),
    ExpoNotificationPermissionsModule: () => {
      const status = () => {
        const granted = host.isGranted("android.permission.POST_NOTIFICATIONS");
        return {
          status: granted ? "granted" : "denied",
          granted,
          canAskAgain: true,
          expires: "never",
          android: { importance: 3 },
        };
      };
      return {
        getPermissionsAsync: promise(status),
        requestPermissionsAsync: promise(() => {
          host.askPermission("android.permission.POST_NOTIFICATIONS");
          return status();
        }),
      };
    },
    // No google-services.json is in the build: Firebase was never started.
    ExpoPushTokenManager: () => ({
      getDevicePushTokenAsync: promise(() => {
        throw Object.assign(
          new Error(
            "Default FirebaseApp is not initialized in this process example.mavu.app. Make sure to call FirebaseApp.initializeApp(Context) first.",
          ),
          { code: "E_REGISTRATION_FAILED" },
        );
      }),
    }),
    ExpoNotificationsEmitter: () => ({
      getLastNotificationResponse: () => null,
      getLastNotificationResponseAsync: promise(() => null),
      clearLastNotificationResponse() {},
    }),
    ExpoNotificationScheduler: () => ({ scheduleNotificationAsync: promise((id) => id) }),
    FileSystem: () => ({
      totalDiskSpace: 128e9,
      availableDiskSpace: 64e9,
      documentDirectory: "file:///data/files/",
      cacheDirectory: "file:///data/cache/",
      bundleDirectory: "asset:///",
      classes: createFiles(host),
    }),
    ExpoFetchModule: () => ({ classes: createFetch(host) }),
    ExpoSQLite: () => ({
      defaultDatabaseDirectory: `${settings.files}/SQLite`,
      bundledExtensions: {},
      classes: createSqlite(host),
    }),
  };
}

function createFetch(host) {
  class NativeResponse extends SharedObject {
    #answer;
    _answer(answer) {
      this.#answer = answer;
    }
    get _rawHeaders() {
      return this.#answer.headers;
    }
    get status() {
      return this.#answer?.status ?? -1;
    }
    get statusText() {
      return this.#answer?.statusText ?? "";
    }
    get url() {
      return this.#answer?.url ?? "";
    }
    get redirected() {
      return false;
    }
    get bodyUsed() {
      return false;
    }
    startStreaming() {
      return Promise.resolve(host.bytes(this.#answer.base64, Uint8Array));
    }
    cancelStreaming() {}
    arrayBuffer() {
      return Promise.resolve(host.bytes(this.#answer.base64, Uint8Array).buffer);
    }
    text() {
      return Promise.resolve(this.#answer.text);
    }
  }
  class NativeRequest extends SharedObject {
    #response;
    constructor(response) {
      super();
      this.#response = response;
    }
    start(url, init, body) {
      note("fetch", `${init.method} ${url.split("?")[0]}`);
      return new Promise((resolve, reject) => {
        this.cancel = () => reject(new Error("The request was canceled"));
        host.fetch(
          {
            method: init.method,
            url,
            headers: init.headers,
            body,
            redirect: init.redirect,
            credentials: init.credentials,
          },
          (error, answer) => {
            if (error) return reject(new Error(error));
            this.#response._answer(answer);
            resolve(this.#response);
          },
        );
      });
    }
    cancel() {}
  }
  return { NativeResponse, NativeRequest };
}

function createSqlite(host) {
  const later = (work) =>
    new Promise((resolve, reject) =>
      host.setTimeout(() => {
        try {
          resolve(work());
        } catch (error) {
          reject(new Error(error.message));
        }
      }, 0),
    );
  const plain = (rows) => Array.from(rows, (row) => Array.from(row));

  class NativeStatement extends SharedObject {
    runSync(_database, params, blobs, asArray) {
      const all = { ...params, ...blobs };
      const bound = asArray ? Object.keys(all).map((_, index) => all[index]) : all;
      const { rows, changes, lastInsertRowId } = this.statement.run(
        asArray,
        asArray ? bound : Object.entries(bound),
      );
      this.rows = plain(rows);
      const firstRowValues = this.rows.shift() ?? [];
      return { lastInsertRowId, changes, firstRowValues };
    }
    runAsync(...args) {
      return later(() => this.runSync(...args));
    }
    stepAsync() {
      return later(() => this.rows.shift() ?? null);
    }
    getAllAsync() {
      return later(() => this.rows.splice(0));
    }
    resetAsync() {
      return later(() => {});
    }
    getColumnNamesAsync() {
      return later(() => Array.from(this.statement.columns()));
    }
    finalizeAsync() {
      return later(() => {});
    }
  }
  class NativeDatabase extends SharedObject {
    constructor(path) {
      super();
      this.path = path;
    }
    initAsync() {
      return later(() => {
        this.database = host.openDatabase(this.path);
      });
    }
    initSync() {
      this.database = host.openDatabase(this.path);
    }
    execAsync(source) {
      return later(() => void this.database.exec(source));
    }
    prepareAsync(statement, source) {
      return later(() => {
        statement.statement = this.database.prepare(source);
      });
    }
    isInTransactionAsync() {
      return later(() => this.database.inTransaction());
    }
    closeAsync() {
      return later(() => this.database.close());
    }
  }
  return { NativeDatabase, NativeStatement };
}

function createFiles(host) {
  class Entry extends SharedObject {
    constructor(uri) {
      super();
      this.uri = uri;
    }
    validatePath() {}
    get exists() {
      return host.files.has(this.uri);
    }
    delete() {
      host.files.delete(this.uri);
    }
  }
  class FileSystemFile extends Entry {
    create() {
      host.files.set(this.uri, "");
    }
    write(text) {
      if (!host.files.has(this.uri)) throw new Error(`No such file: ${this.uri}`);
      host.files.set(this.uri, text);
    }
    textSync() {
      return host.files.get(this.uri);
    }
  }
  return { FileSystemFile, FileSystemDirectory: class extends Entry {} };
}
