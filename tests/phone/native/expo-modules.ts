import { installExpoGlobalPolyfill } from "expo-modules-core/src/polyfill/dangerous-internal";
import type { Members } from "../linked";
import { createAddressBook } from "./address-book";
import { createAudio } from "./audio";
import { createFetch } from "./expo-fetch";
import { createFiles } from "./expo-files";
import { createSqlite } from "./expo-sqlite";
import type { Host } from "./host";
import { createLocation } from "./location";
import { createRecogniser } from "./recogniser";
import { later } from "./runtime";

type Class = abstract new (...values: never[]) => object;
export type Played = Record<string, unknown> & { classes?: Record<string, Class> };

/** The `expo` global: every module that is linked, with the members that its Kotlin definition names. */
export function installExpo(host: Host, further: Record<string, Played>): void {
  const { linked } = host;
  installExpoGlobalPolyfill();
  const { NativeModule, SharedObject } = globalThis.expo;
  const played = { ...createPlayed(host), ...further };
  for (const [name, members] of Object.entries(played))
    for (const [member, value] of Object.entries(members))
      if (typeof value === "function" && !linked.expoModules[name]?.functions[member])
        throw new Error(`No phone has ${name}.${member}, which is played here`);

  /** A member that Kotlin defines but nobody plays here answers nothing. */
  function complete(target: object, label: string, members: Pick<Members, "functions" | "properties">) {
    for (const [name, kind] of Object.entries(members.functions)) {
      if (name in target) continue;
      const value = () => {
        host.note(`${label}.${name} is played by nobody`);
        return kind === "async" ? Promise.resolve(null) : undefined;
      };
      Object.defineProperty(target, name, { value, configurable: true, writable: true });
    }
    for (const name of members.properties)
      if (!(name in target))
        Object.defineProperty(target, name, { value: null, configurable: true, writable: true });
  }

  const made = new Map<string, object>();
  function moduleOf(name: string): object | undefined {
    const known = made.get(name);
    if (known) return known;
    const definition = linked.expoModules[name];
    if (!definition) {
      host.note(`${name} isn't linked`);
      return undefined;
    }
    const { classes = {}, ...members } = played[name] ?? {};
    const module = Object.assign(new NativeModule(), { __expo_module_name__: name, ViewPrototypes: {} });
    Object.defineProperties(module, Object.getOwnPropertyDescriptors(members));
    complete(module, name, definition);
    for (const [label, own] of Object.entries(definition.classes)) {
      const Base = classes[label] ?? class extends SharedObject {};
      complete(Base.prototype, `${name}.${label}`, own);
      Object.assign(module, { [label]: Base });
    }
    made.set(name, module);
    return module;
  }

  Object.assign(globalThis.expo, {
    modules: new Proxy(
      {},
      {
        get: (_, name) => (typeof name === "string" ? moduleOf(name) : undefined),
        has: (_, name) => name in linked.expoModules,
      },
    ),
    expoModulesCoreVersion: { version: "56.0.0", major: 56, minor: 0, patch: 0 },
    cacheDir: "/data/user/0/example.mavu.app/cache/",
    documentsDir: "/data/user/0/example.mavu.app/files/",
    uuidv4: host.uuid,
    uuidv5: (name: string) => `v5-${name}`,
    getViewConfig(name: string, view?: string) {
      const views = linked.expoModules[name]?.views ?? {};
      const found = view ? views[view] : Object.values(views)[0];
      if (!found) {
        host.note(`the view ${name}${view ? `.${view}` : ""} isn't linked`);
        return null;
      }
      return {
        validAttributes: Object.fromEntries([...found.props, ...found.events].map((prop) => [prop, true])),
        directEventTypes: Object.fromEntries(
          found.events.map((event) => [`top${event.replace(/^on/, "")}`, { registrationName: event }]),
        ),
      };
    },
    reloadAppAsync: () => Promise.resolve(),
    installOnUIRuntime() {},
  });
}

/** The modules whose answers matter to the app. */
function createPlayed(host: Host): Record<string, Played> {
  const { settings, storage } = host;
  const secure = storage.secureStore;
  let copied = "";
  const checkKey = (key: string) => {
    if (!/^[\w.-]+$/.test(key)) throw new Error(`Invalid key provided to SecureStore: ${key}`);
  };
  return {
    ExpoSecureStore: {
      getValueWithKeyAsync: (key: string) => later(host, () => secure.get(key) ?? null),
      setValueWithKeyAsync: (value: string, key: string) => later(host, () => void secure.set(key, value)),
      getValueWithKeySync(key: string) {
        checkKey(key);
        return secure.get(key) ?? null;
      },
      setValueWithKeySync(value: string, key: string) {
        checkKey(key);
        secure.set(key, value);
      },
      deleteValueWithKeyAsync: (key: string) => later(host, () => void secure.delete(key)),
    },
    ExpoCrypto: {
      getRandomValues: host.randomBytes,
      randomUUID: host.uuid,
      digestStringAsync: (_algorithm: string, text: string) => later(host, () => text),
    },
    ExpoLocalization: {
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
      getCalendars: () => [{ calendar: "gregory", ...settings.clock, firstWeekday: 1 }],
    },
    ExpoDevice: {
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
    },
    ExpoApplication: {
      applicationName: "Mavu",
      applicationId: "example.mavu.app",
      nativeApplicationVersion: "1.0.0",
      nativeBuildVersion: "1",
      androidId: "0123456789abcdef",
    },
    ExponentConstants: {
      executionEnvironment: "bare",
      manifest: settings.manifest,
      sessionId: "1",
      statusBarHeight: settings.insets.top,
      systemFonts: [],
      getWebViewUserAgentAsync: () => later(host, () => ""),
    },
    ExpoClipboard: {
      getStringAsync: () => later(host, () => copied),
      setStringAsync: (text: string) =>
        later(host, () => {
          copied = text;
          return true;
        }),
    },
    ...createAddressBook(host),
    ExpoCellular: {
      getCarrierNameAsync: () => later(host, () => "Home Mobile"),
      getIsoCountryCodeAsync: () => later(host, () => "us"),
      getMobileCountryCodeAsync: () => later(host, () => "310"),
      getMobileNetworkCodeAsync: () => later(host, () => "260"),
    },
    Ringer: {
      isSilent: () => host.ringer.isSilent,
      play: (sound: string) => {
        if (!host.ringer.isSilent) host.ringer.sound = sound;
      },
      stop: () => {
        host.ringer.sound = undefined;
      },
      buzz: () => {
        host.ringer.isBuzzing = true;
      },
      stopBuzzing: () => {
        host.ringer.isBuzzing = false;
      },
    },
    ExpoLocation: createLocation(host),
    ExpoSpeechRecognition: createRecogniser(host),
    ExpoFontLoader: { getLoadedFonts: () => [], loadAsync: () => later(host, () => null) },
    ExpoAsset: { downloadAsync: (url: string) => later(host, () => url) },
    ExpoNetwork: {
      getNetworkStateAsync: () =>
        later(host, () => ({ type: "WIFI", isConnected: true, isInternetReachable: true })),
      getIpAddressAsync: () => later(host, () => "127.0.0.1"),
    },
    ExpoLinking: {
      getLinkingURL: () => settings.link ?? null,
      clearInitialURL: () => {
        settings.link = undefined;
      },
    },
    ExpoUpdates: {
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
    },
    FileSystem: {
      totalDiskSpace: 128e9,
      availableDiskSpace: 64e9,
      documentDirectory: "file:///data/files/",
      cacheDirectory: "file:///data/cache/",
      bundleDirectory: "asset:///",
      classes: createFiles(host),
    },
    ExpoAudio: createAudio(host),
    ExpoFetchModule: { classes: createFetch(host) },
    ExpoSQLite: {
      defaultDatabaseDirectory: storage.folder,
      bundledExtensions: {},
      classes: createSqlite(host),
    },
  };
}
