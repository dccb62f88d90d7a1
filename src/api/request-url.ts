import { ApiError, DEFAULT_ERROR_TYPE } from "./errors";

export type PathValues = Record<string, string | number | undefined>;
export type QueryValues = Record<string, unknown>;

/**
 * Ids may come from links and pushes, so they are encoded and can't change the path. Encoding doesn't help against
 * ".", ".." and an empty id, which lead to a parent path or to the whole collection: they are refused.
 */
function fillPath(template: string, path: PathValues, method: string): string {
  return template.replace(/\{(\w+)\}/g, (_placeholder, name: string) => {
    const value = String(path[name] ?? "");
    if (value === "" || value === "." || value === "..") {
      throw new ApiError(400, "invalid_path_value", DEFAULT_ERROR_TYPE, method, template, name);
    }
    return encodeURIComponent(value);
  });
}

const pair = (name: string, value: unknown) =>
  value === null || value === undefined ? [] : [`${name}=${encodeURIComponent(String(value))}`];

function serializeQuery(query: QueryValues): string {
  return Object.entries(query)
    .flatMap(([key, value]) => {
      const name = encodeURIComponent(key);
      if (Array.isArray(value)) return value.flatMap((element) => pair(name, element));
      if (typeof value !== "object" || value === null) return pair(name, value);
      return Object.entries(value).flatMap(([part, inner]) =>
        pair(`${name}[${encodeURIComponent(part)}]`, inner),
      );
    })
    .join("&");
}

export function buildUrl(
  method: string,
  { baseUrl, url, path, query }: { baseUrl: string; url: string; path?: PathValues; query?: QueryValues },
): string {
  const pairs = query ? serializeQuery(query) : "";
  return `${baseUrl.replace(/\/$/, "")}${fillPath(url, path ?? {}, method)}${pairs && `?${pairs}`}`;
}
