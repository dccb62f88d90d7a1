import type { Host } from "./host";

export function createFiles({ storage: { files } }: Host) {
  class Entry extends globalThis.expo.SharedObject {
    constructor(public uri: string) {
      super();
    }
    validatePath() {}
    get exists() {
      return files.has(this.uri);
    }
    delete() {
      files.delete(this.uri);
    }
  }
  class FileSystemFile extends Entry {
    create() {
      files.set(this.uri, "");
    }
    write(text: string) {
      if (!this.exists) throw new Error(`No such file: ${this.uri}`);
      files.set(this.uri, text);
    }
    textSync() {
      return files.get(this.uri);
    }
  }
  return { FileSystemFile, FileSystemDirectory: class extends Entry {} };
}
