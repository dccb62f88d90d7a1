import { readdir, readFile, rename, stat, writeFile } from "node:fs/promises";
import path from "node:path";
import { promisify } from "node:util";
import { brotliCompress, constants, gzip } from "node:zlib";

/** In these folders, a file whose content changes also gets a new name. */
export const LASTING_FOLDERS = ["_expo/static", "assets"];
const COMPRESSIBLE = /\.(js|css|json|svg|ttf|wasm)$/;
/** Smaller ones fit into the first packets anyway. */
const MIN_SIZE = 1400;

const ENCODERS = {
  // The next higher quality takes ten times as long and saves only a twentieth.
  ".br": (file: Buffer) =>
    promisify(brotliCompress)(file, {
      params: { [constants.BROTLI_PARAM_QUALITY]: 9, [constants.BROTLI_PARAM_SIZE_HINT]: file.length },
    }),
  ".gz": (file: Buffer) => promisify(gzip)(file, { level: 9 }),
};

const exists = (file: string) =>
  stat(file).then(
    () => true,
    () => false,
  );

/**
 * Lays a compressed copy beside each of the built app's files that shrinks. Only files whose names change with their
 * content: a copy of any other could outlive the next build.
 */
export async function precompress(folder: string): Promise<void> {
  for (const part of LASTING_FOLDERS) {
    const names = await readdir(path.join(folder, part), { recursive: true }).catch(() => []);
    for (const name of names.filter((each) => COMPRESSIBLE.test(each))) {
      const file = path.join(folder, part, name);
      const content = await readFile(file);
      if (content.length < MIN_SIZE) continue;
      for (const [ending, encode] of Object.entries(ENCODERS)) {
        if (await exists(file + ending)) continue;
        // Written under another name first, so that no request gets half a file.
        const unfinished = `${file}${ending}.${process.pid}`;
        await writeFile(unfinished, await encode(content));
        await rename(unfinished, file + ending);
      }
    }
  }
}
