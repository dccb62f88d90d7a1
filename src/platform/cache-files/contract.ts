/** Files that the app writes for others to read, in a folder of their own. */
export interface CacheFiles {
  /** Writes a file of that name into the app's cache, in place of an earlier one, and answers its URI. */
  writeText(fileName: string, text: string): Promise<string>;
  deleteAll(): void;
}
