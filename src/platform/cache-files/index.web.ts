import type { CacheFiles } from "./contract";
import { assertFileName } from "./file-name";

const DIRECTORY = "file:///cache/";

/** Lost when the page is closed: a phone may empty its cache at any time as well. */
const files = new Map<string, string>();

export const cacheFiles: CacheFiles = {
  async writeText(fileName, text) {
    assertFileName(fileName);
    const uri = DIRECTORY + encodeURIComponent(fileName);
    files.set(uri, text);
    return uri;
  },
  deleteAll: () => files.clear(),
};

export interface CacheFile {
  name: string;
  text: string;
}

/** For other parts of the played phone, such as its share sheet. */
export function readCacheFile(uri: string | undefined): CacheFile | undefined {
  const text = uri === undefined ? undefined : files.get(uri);
  return uri === undefined || text === undefined
    ? undefined
    : { name: decodeURIComponent(uri.slice(DIRECTORY.length)), text };
}
