interface DirectoryOptions {
  defaultDirectory?: string | null;
  platform: string;
}

const REPLACED_SUFFIX: Record<string, readonly [from: string, to: string]> = {
  android: ["/files/SQLite", "/databases"],
  ios: ["/Documents/SQLite", "/Library"],
};

/** The system's usual folder for an app's databases, where the SQLite library would use one of its own. */
export function getCanonicalDatabaseDirectory({
  defaultDirectory,
  platform,
}: DirectoryOptions): string | undefined {
  const directory = defaultDirectory?.replace(/\/+$/, "");
  const [from, to] = REPLACED_SUFFIX[platform] ?? [];
  if (!directory || !from || !directory.endsWith(from)) return undefined;
  return directory.slice(0, -from.length) + to;
}

export const resolveCanonicalDatabaseDirectory = (options: DirectoryOptions): string | null =>
  getCanonicalDatabaseDirectory(options) ?? null;
