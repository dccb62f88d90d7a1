import { wait } from "#/packages/core/wait";

/** Where the engine keeps its files in the browser's private file system. */
const ENGINE_DIRECTORY = "expo-sqlite";
const ENGINE_FILES = 6;
const RETRY_MS = 50;

let alone: Promise<void> | undefined;
let ours: Promise<void> | undefined;

/**
 * A browser gives the files to one page at a time, and the engine can't be started again after it found them taken.
 * So a second page waits here until the first is closed, and a reloaded one until its predecessor has let go.
 */
export function untilFilesAreOurs(): Promise<void> {
  ours ??= claim().catch((error) => {
    ours = undefined;
    throw error;
  });
  return ours;
}

async function claim(): Promise<void> {
  alone ??= lockForThisPagesLife();
  await alone;
  const root = await navigator.storage.getDirectory();
  const directory = await root.getDirectoryHandle(ENGINE_DIRECTORY, { create: true });
  let count = 0;
  for await (const file of directory.values()) {
    if (file.kind !== "file") continue;
    await untilFree(file as FileSystemFileHandle);
    count++;
  }
  // The engine creates its files only in an empty folder. If a page was closed meanwhile, the rest is added here.
  for (; count > 0 && count < ENGINE_FILES; count++)
    await directory.getFileHandle(`spare-${count}`, { create: true });
}

const lockForThisPagesLife = () =>
  new Promise<void>((granted, refused) => {
    const untilThePageIsGone = () => new Promise<never>(() => granted());
    navigator.locks.request("mavu.databases", untilThePageIsGone).catch(refused);
  });

/** Waits while another worker holds the file: until then, it can't be opened for writing. Aborting changes nothing. */
async function untilFree(file: FileSystemFileHandle): Promise<void> {
  for (;;) {
    try {
      const writable = await file.createWritable();
      return await writable.abort();
    } catch (error) {
      if (!(error instanceof DOMException) || error.name !== "NoModificationAllowedError") throw error;
      await wait(RETRY_MS);
    }
  }
}
