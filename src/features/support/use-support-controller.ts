import { type SupportParams, useSupportHtml } from "./support-html";

export function useSupportController(params?: SupportParams) {
  const { data: html, isPending, isError } = useSupportHtml(params);
  // A page once shown stays when a later fetch fails: somebody may be writing in it.
  return { html, loading: isPending, error: isError && !html };
}
