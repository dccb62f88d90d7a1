import type { Ref } from "react";

/** A page at its address, or one given as text, whose relative addresses begin at `baseUrl`. */
export type PageSource = { uri: string } | { html: string; baseUrl: string };

export interface PageFault {
  description?: string;
  /** The platform's own for a page that didn't arrive, the status for one that was refused. */
  code: number;
}

export interface WebViewHandle {
  /** Runs in the page; its errors aren't reported. */
  runScript(script: string): void;
}

/**
 * Shows a page that can reach nothing of the app. In a browser a page is framed without rights of its own; what it
 * links to opens in a new window, and neither its progress nor its status is known.
 */
export interface WebViewProps {
  ref?: Ref<WebViewHandle>;
  source: PageSource;
  /** Asked before the page goes anywhere else; false keeps it where it is. */
  mayLoad: (url: string) => boolean;
  /** Without it, the page can't send messages to the app. */
  onMessage?: (message: string) => void;
  scriptBeforeContentLoaded?: string;
  onLoadStart?: () => void;
  /** From 0 to 1. */
  onLoadProgress?: (progress: number) => void;
  onLoadEnd?: () => void;
  /** Nothing arrived. */
  onError?: (fault: PageFault) => void;
  /** The server answered, but with a refusal. */
  onHttpError?: (fault: PageFault) => void;
  userAgent?: string;
  backgroundColor?: string;
  /** What the page is, for screen readers. */
  title?: string;
  testID?: string;
}
