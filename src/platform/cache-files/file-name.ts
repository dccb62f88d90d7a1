/** A name leads to a file of the cache itself, nowhere else. */
export function assertFileName(name: string): void {
  if (!name || name === "." || name === ".." || name.includes("/"))
    throw new Error(`Not a file name: ${JSON.stringify(name)}`);
}
