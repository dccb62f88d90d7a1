/** A path as the analytics know its screen: without route groups, its parts joined by dots. */
export function normalizeScreenName(path: string): string {
  const name = path
    .replace(/^\/+|\/+$/g, "")
    .replace(/\([^)]+\)\/?/g, "")
    .replace(/\[([^\]]+)\]/g, ":$1")
    .replace(/\/+/g, ".")
    .replace(/^\.+|\.+$/g, "")
    .toLowerCase();
  return name || "root";
}
