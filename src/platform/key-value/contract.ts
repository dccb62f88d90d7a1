/** One named instance of the phone's synchronous key-value store. */
export interface KeyValueInstance {
  getString(key: string): string | undefined;
  set(key: string, value: string): void;
  remove(key: string): void;
  getAllKeys(): string[];
  clearAll(): void;
}
