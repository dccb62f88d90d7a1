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
  class FileSystemDirectory extends Entry {
    private inside = () =>
      [...files.keys()].filter((uri) => uri.startsWith(`${this.uri.replace(/\/$/, "")}/`));
    override get exists() {
      return this.inside().length > 0;
    }
    override delete() {
      for (const uri of this.inside()) files.delete(uri);
    }
  }
  return { FileSystemFile, FileSystemDirectory };
}
