import { beforeEach, expect, it, vi } from "vitest";

/** The phone's files and secure store: they outlive a restart, the modules don't. */
const phone = vi.hoisted(() => ({
  files: new Map<string, { key: string; items: Map<string, string> }>(),
  secrets: new Map<string, string>(),
  /** How many of the next requests the store refuses. */
  refusals: 0,
}));

vi.mock("react-native-mmkv", () => ({
  createMMKV: ({ id, encryptionKey = "" }: { id: string; encryptionKey?: string }) => {
    const file = phone.files.get(id) ?? { key: encryptionKey, items: new Map() };
    phone.files.set(id, file);
    if (file.key !== encryptionKey) throw new Error(`${id} opened with the wrong key`);
    return {
      set: (name: string, value: string) => void file.items.set(name, value),
      getString: (name: string) => file.items.get(name),
      contains: (name: string) => file.items.has(name),
      getAllKeys: () => [...file.items.keys()],
      clearAll: () => file.items.clear(),
      encrypt: (key: string) => {
        file.key = key;
      },
    };
  },
  deleteMMKV: (id: string) => phone.files.delete(id),
}));

vi.mock("expo-secure-store", () => {
  const guard = () => {
    if (phone.refusals-- > 0) throw new Error("no keystore");
  };
  return {
    getItem: (name: string) => {
      guard();
      return phone.secrets.get(name) ?? null;
    },
    setItem: (name: string, value: string) => {
      guard();
      phone.secrets.set(name, value);
    },
  };
});

vi.mock("expo-crypto", () => ({
  getRandomBytes: (count: number) => crypto.getRandomValues(new Uint8Array(count)),
}));

async function restart() {
  vi.resetModules();
  return (await import("./encryption")).openEncrypted;
}

beforeEach(() => {
  phone.files.clear();
  phone.secrets.clear();
  phone.refusals = 0;
});

it("encrypts under a key of this installation and reads it again after a restart", async () => {
  (await restart())("session").set("token", "t");
  const [key] = phone.secrets.values();
  expect(key).toHaveLength(32);
  expect(phone.files.get("session")?.key).toBe(key);
  expect((await restart())("session").getString("token")).toBe("t");
});

it("takes over what was stored in the clear", async () => {
  phone.files.set("session", { key: "", items: new Map([["token", "t"]]) });
  expect((await restart())("session").getString("token")).toBe("t");
  expect(phone.files.get("session")?.key).not.toBe("");
  expect((await restart())("session").getString("token")).toBe("t");
});

it("starts empty where the key is lost", async () => {
  const open = await restart();
  open("session").set("token", "t");
  open("queries").set("user", "u");
  phone.secrets.clear();
  const openAgain = await restart();
  expect(openAgain("session").getAllKeys()).toEqual([]);
  expect(openAgain("queries").getAllKeys()).toEqual([]);
});

it.each([
  ["once", 1, "t"],
  ["for a whole run", Number.POSITIVE_INFINITY, undefined],
])("loses nothing when the secure store can't be read %s", async (_how, refusals, readMeanwhile) => {
  (await restart())("session").set("token", "t");
  phone.refusals = refusals;
  const session = (await restart())("session");
  expect(session.getString("token")).toBe(readMeanwhile);
  session.set("hint", "h");
  expect(session.getString("hint")).toBe("h");
  phone.refusals = 0;
  expect((await restart())("session").getString("token")).toBe("t");
});
