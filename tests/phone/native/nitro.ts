import type { Host } from "./host";

function checkKey(key: string, type?: string): void {
  const bytes = new TextEncoder().encode(key).length;
  const most = type === "AES-256" ? 32 : 16;
  if (bytes > most) throw new Error(`The encryption key must be at most ${most} bytes, but was ${bytes}`);
}

interface Configuration {
  id: string;
  encryptionKey?: string;
  encryptionType?: string;
}

/** react-native-mmkv, by the way of Nitro. */
export function createNitro({ storage, settings, note }: Host) {
  function createMMKV({ id, encryptionKey, encryptionType }: Configuration) {
    if (encryptionKey) checkKey(encryptionKey, encryptionType);
    const entry = storage.keyValue.get(id) ?? { values: new Map<string, unknown>(), key: encryptionKey };
    storage.keyValue.set(id, entry);
    const { values } = entry;
    // Opened with another key, a store can't be read.
    if (entry.key !== encryptionKey) {
      note(`store ${id} opened with another key`);
      values.clear();
      entry.key = encryptionKey;
    }
    const listeners = new Set<(key: string) => void>();
    const tell = (key: string) => {
      for (const listener of listeners) listener(key);
    };
    const get = (type: string) => (key: string) => {
      const value = values.get(key);
      return typeof value === type ? value : undefined;
    };
    return {
      id,
      get length() {
        return values.size;
      },
      get isEncrypted() {
        return entry.key !== undefined;
      },
      isReadOnly: false,
      set(key: string, value: unknown) {
        if (!key) throw new Error("Cannot set a value for an empty key!");
        values.set(key, value);
        tell(key);
      },
      getString: get("string"),
      getNumber: get("number"),
      getBoolean: get("boolean"),
      getBuffer: () => undefined,
      contains: (key: string) => values.has(key),
      remove(key: string) {
        const had = values.delete(key);
        tell(key);
        return had;
      },
      getAllKeys: () => [...values.keys()],
      clearAll: () => values.clear(),
      encrypt(key: string, type?: string) {
        checkKey(key, type);
        entry.key = key;
      },
      decrypt() {
        entry.key = undefined;
      },
      trim() {},
      checkContentChanged() {},
      addOnValueChangedListener: (listener: (key: string) => void) => {
        listeners.add(listener);
        return { remove: () => listeners.delete(listener) };
      },
    };
  }

  const objects: Record<string, object> = {
    MMKVFactory: {
      defaultMMKVInstanceId: "mmkv.default",
      initializeMMKV() {},
      createMMKV,
      deleteMMKV: (id: string) => storage.keyValue.delete(id),
      existsMMKV: (id: string) => storage.keyValue.has(id),
    },
    MMKVPlatformContext: {
      getBaseDirectory: () => "/data/user/0/files/mmkv",
      getAppGroupDirectory: () => undefined,
    },
  };

  return {
    install() {
      Object.assign(globalThis, {
        NitroModulesProxy: {
          version: settings.versions.nitro,
          buildType: "release",
          createHybridObject(name: string) {
            const object = objects[name];
            if (!object) throw new Error(`Cannot create an instance of HybridObject "${name}"`);
            return object;
          },
          hasHybridObject: (name: string) => name in objects,
          getAllHybridObjectNames: () => Object.keys(objects),
        },
        __nitroJsiCache: {},
        __nitroDispatcher: {},
      });
    },
  };
}
