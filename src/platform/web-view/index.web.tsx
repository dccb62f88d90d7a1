import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import type { PageSource, WebViewProps } from "./contract";

export type * from "./contract";

const RIGHTS = "allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox";

/** A page from the app's own address must not keep its origin: it could then reach all that the app keeps. */
const rightsOf = (source: PageSource) =>
  "uri" in source && new URL(source.uri).origin !== globalThis.location.origin
    ? `${RIGHTS} allow-same-origin`
    : RIGHTS;

/** Lets the app run scripts in a page given as text, which it can't reach otherwise. Other windows are ignored. */
const LISTENER = "addEventListener('message',(event)=>{if(event.source===parent)(0,eval)(event.data)});";

const HEAD = /^\s*(<!doctype[^>]*>)?\s*(<html[^>]*>)?\s*(<head[^>]*>)?/i;

const withBase = (html: string, baseUrl: string, script = "") =>
  html.replace(
    HEAD,
    (start) => `${start}<base href="${baseUrl}" target="_blank"><script>${LISTENER}\n${script}</script>`,
  );

/** Asks for the page before the frame does: a frame doesn't tell whether its page could be loaded. */
async function findFault(uri: string, signal: AbortSignal): Promise<number | undefined> {
  const { type, ok, status } = await fetch(uri, { mode: "no-cors", signal });
  return ok || type === "opaque" ? undefined : status;
}

export function WebView({
  ref,
  source,
  onMessage,
  scriptBeforeContentLoaded,
  onLoadStart,
  onLoadProgress,
  onLoadEnd,
  onError,
  onHttpError,
  backgroundColor,
  title,
  testID,
}: WebViewProps) {
  const frame = useRef<HTMLIFrameElement>(null);
  const loads = useRef(0);
  const uri = "uri" in source ? source.uri : undefined;
  const [reachable, setReachable] = useState<string>();

  useImperativeHandle(ref, () => ({
    runScript: (script) => frame.current?.contentWindow?.postMessage(script, "*"),
  }));

  const begin = useEffectEvent(() => {
    onLoadStart?.();
    onLoadProgress?.(0.3);
  });
  const fail = useEffectEvent((status?: number) => {
    if (status) onHttpError?.({ code: status });
    else onError?.({ code: 0 });
  });
  useEffect(() => {
    begin();
    if (!uri) return;
    const search = new AbortController();
    findFault(uri, search.signal).then(
      (status) => {
        if (status) fail(status);
        // Shown all the same: a refusal may come with a page that explains it.
        setReachable(uri);
      },
      () => {
        if (!search.signal.aborted) fail();
      },
    );
    return () => search.abort();
  }, [uri]);

  const hear = useEffectEvent(({ source: from, origin, data }: MessageEvent) => {
    // Only the first page may send messages, not one that it has led to.
    const isOwn = from === frame.current?.contentWindow && origin === "null" && loads.current < 2;
    if (isOwn && typeof data === "string") onMessage?.(data);
  });
  useEffect(() => {
    const listener = (event: MessageEvent) => hear(event);
    globalThis.addEventListener("message", listener);
    return () => globalThis.removeEventListener("message", listener);
  }, []);

  if (uri && reachable !== uri) return null;
  return (
    <iframe
      ref={frame}
      title={title ?? "Web page"}
      data-testid={testID}
      sandbox={rightsOf(source)}
      referrerPolicy="no-referrer"
      {...("uri" in source
        ? { src: source.uri }
        : { srcDoc: withBase(source.html, source.baseUrl, scriptBeforeContentLoaded) })}
      onLoad={() => {
        loads.current += 1;
        onLoadEnd?.();
      }}
      style={{ flex: 1, width: "100%", border: 0, backgroundColor }}
    />
  );
}
