import { Directory, File, Paths } from "expo-file-system";
import type { CacheFiles } from "./contract";
import { assertFileName } from "./file-name";

/** Declared here because the type checker sees the package's types for browsers, whose files have no methods. */
interface PhoneFile {
  uri: string;
  create(options: { intermediates: boolean; overwrite: boolean }): void;
  write(text: string): void;
}
interface PhoneFolder {
  exists: boolean;
  delete(): void;
}

const FOLDER = "shared";

export const cacheFiles: CacheFiles = {
  async writeText(fileName, text) {
    assertFileName(fileName);
    const file = new File(Paths.cache, FOLDER, fileName) as unknown as PhoneFile;
    file.create({ intermediates: true, overwrite: true });
    file.write(text);
    return file.uri;
  },
  deleteAll() {
    const folder = new Directory(Paths.cache, FOLDER) as unknown as PhoneFolder;
    if (folder.exists) folder.delete();
  },
};
