import { createMMKV } from "react-native-mmkv";
import type { KeyValueInstance } from "./contract";

export type { KeyValueInstance };

export function openKeyValue(id: string): KeyValueInstance {
  return createMMKV({ id });
}
