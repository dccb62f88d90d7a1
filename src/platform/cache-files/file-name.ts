/** Throws for a name that would lead out of the cache's folder. */
export function assertFileName(name: string): void {
  if (!name || name === "." || name === ".." || name.includes("/"))
    throw new Error(`Not a file name: ${JSON.stringify(name)}`);
}
