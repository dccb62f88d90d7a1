import { useQuery } from "@tanstack/react-query";
import { getClient } from "#/src/api/app-client";
import { STALE } from "#/src/api/stale";

export const SUPPORT_MODES = ["home", "new", "startConversation", "conversation"] as const;
export type SupportMode = (typeof SUPPORT_MODES)[number];

export interface SupportParams {
  mode?: SupportMode;
  text?: string;
  id?: string;
}

function buildSupportUrl({ mode, text, id }: SupportParams = {}): string {
  const query = new URLSearchParams();
  if (mode && mode !== "home") query.append("mode", mode);
  if (text) query.append("text", text);
  if (id) query.append("id", id);
  const search = query.toString();
  return search ? `/support/intercom?${search}` : "/support/intercom";
}

async function fetchSupportHtml(params: SupportParams): Promise<string> {
  const { data, error } = await getClient().get({
    url: buildSupportUrl(params),
    parseAs: "text",
    security: [{ scheme: "bearer", type: "http" }],
  });
  if (error) throw error;
  if (typeof data !== "string") throw new Error("support html: unexpected empty response");
  // A network that wants a login first answers everything with its own page.
  if (data && !/intercom/i.test(data)) throw new Error("support html: a page without the messenger");
  return data;
}

/** For pages that are the same at every opening. */
const CACHED = {
  staleTime: STALE.MINUTES.FIVE,
  gcTime: STALE.MINUTES.FIVE,
  meta: { persist: true },
} as const;
/** For pages that may send a message as they load: fetched once for each opening. */
const ONCE = {
  staleTime: 0,
  gcTime: 0,
  refetchOnMount: false,
  refetchOnReconnect: false,
  refetchOnWindowFocus: false,
} as const;

/** The page of the support chat, made by the backend for the signed-in user. */
export function useSupportHtml(params: SupportParams = {}) {
  const { mode = "home", text = "", id = "" } = params;
  const isCacheable = mode === "home" || (mode === "new" && !text);
  return useQuery({
    queryKey: ["support", "html", mode, text, id],
    queryFn: () => fetchSupportHtml(params),
    ...(isCacheable ? CACHED : ONCE),
  });
}
