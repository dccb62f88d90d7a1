import { File, Paths } from "expo-file-system";
import type { CacheFiles } from "./contract";
import { assertFileName } from "./file-name";

/** The type checker reads the package's types for the browser, where a file can do nothing. */
interface PhoneFile {
  uri: string;
  create(options: { overwrite: boolean }): void;
  write(text: string): void;
}

export const cacheFiles: CacheFiles = {
  async writeText(fileName, text) {
    assertFileName(fileName);
    const file = new File(Paths.cache, fileName) as unknown as PhoneFile;
    file.create({ overwrite: true });
    file.write(text);
    return file.uri;
  },
};
