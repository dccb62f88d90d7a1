import { type DeepLinkRoute, LEGACY_REWRITES, ROUTES } from "./route-table";

interface ParsedDeepLink {
  /** Begins with "/"; without route groups, and in today's form. */
  path: string;
  query: Record<string, string>;
  /** The link as it was given. */
  raw: string;
}

export interface ResolvedDeepLink {
  route: DeepLinkRoute;
  pathParams: Record<string, string>;
  queryParams: Record<string, string>;
  /** Absent where the route is an action. */
  routerPath?: string;
}

const FOREIGN_SCHEMES = ["tel:", "mailto:", "sms:"];
/** Links that reach the app but speak to its development client or to a sign-in in the browser. */
const FOREIGN_MARKERS = ["expo-development-client", "googleusercontent"];

/** The path and query that a link stands for, whatever its form; null for a link that isn't the app's. */
export function parseDeepLink(url: string | null | undefined): ParsedDeepLink | null {
  if (!url) return null;
  const link = url.trim();
  if (isForeign(link.toLowerCase())) return null;
  const target = link.startsWith("/") ? link : targetOf(link);
  if (target === null) return null;
  const [path = "", search = ""] = target.split("?");
  return {
    path: rewriteFormer(withoutGroups(path.startsWith("/") ? path : `/${path}`)),
    query: Object.fromEntries(new URLSearchParams(search)),
    raw: url,
  };
}

const isForeign = (link: string) =>
  FOREIGN_SCHEMES.some((scheme) => link.startsWith(scheme)) ||
  FOREIGN_MARKERS.some((marker) => link.includes(marker));

/** In a link of the app's own scheme, the first part of the path stands where a web link has its host. */
function targetOf(link: string): string | null {
  let url: URL;
  try {
    url = new URL(link);
  } catch {
    return null;
  }
  const { protocol, host, pathname, search } = url;
  if (protocol === "http:" || protocol === "https:") return (pathname || "/") + search;
  return `/${host}${pathname === "/" ? "" : pathname}${search}`;
}

const withoutGroups = (path: string) => path.replace(/\/\([^)]+\)/g, "") || "/";

function rewriteFormer(path: string): string {
  const rewrite = LEGACY_REWRITES.find(([former]) => path === former || path.startsWith(`${former}/`));
  return rewrite ? rewrite[1] + path.slice(rewrite[0].length) : path;
}

export function resolveRoute({ path, query }: ParsedDeepLink): ResolvedDeepLink | null {
  for (const route of ROUTES) {
    const pathParams = matchPath(route.pattern, path);
    if (pathParams) return { route, pathParams, queryParams: query, routerPath: route.routerPath };
  }
  return null;
}

const segmentsOf = (path: string) => path.split("/").filter(Boolean);

function matchPath(pattern: string, path: string): Record<string, string> | null {
  const expected = segmentsOf(pattern);
  const segments = segmentsOf(path);
  if (expected.length !== segments.length) return null;
  const params: Record<string, string> = {};
  for (const [index, segment] of segments.entries()) {
    const part = expected[index] ?? "";
    if (!part.startsWith(":")) {
      if (part !== segment) return null;
      continue;
    }
    try {
      params[part.slice(1)] = decodeURIComponent(segment);
    } catch {
      return null;
    }
  }
  return params;
}

/** What a log may tell of a link: its route, without the numbers and ids in it. */
export function describeLink(url: string | null | undefined): string | undefined {
  const link = parseDeepLink(url);
  return link ? (resolveRoute(link)?.route.pattern ?? "unknown") : undefined;
}
