import { createMMKV } from "react-native-mmkv";
import type { KeyValueInstance } from "./contract";
import { openEncrypted } from "./encryption";
import { holdWhenFull } from "./full-storage";

export { onStorageFull } from "./full-storage";
export type { KeyValueInstance };

/** They hold the session's tokens and what the backend knows of the user. */
const SECRET_INSTANCES = ["mavu.auth.session", "mavu.queries"];

export const openKeyValue = (id: string): KeyValueInstance =>
  holdWhenFull(id, SECRET_INSTANCES.includes(id) ? openEncrypted(id) : createMMKV({ id }));
