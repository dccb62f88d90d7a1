import { useRef, useState } from "react";
import type { PageFault } from "#/src/platform/web-view";

/** How far a page has come. Redirects and frames within one load never throw it back. */
export function usePageLoad() {
  const [progress, setProgress] = useState(0);
  const [error, setError] = useState<PageFault>();
  const [isLoading, setIsLoading] = useState(true);
  const isUnderWay = useRef(true);

  const fail = (fault: PageFault) => {
    setError(fault);
    isUnderWay.current = false;
    setIsLoading(false);
  };
  return {
    progress,
    error,
    isLoading,
    start(): void {
      setError(undefined);
      if (!isUnderWay.current) setProgress(0);
      isUnderWay.current = true;
      setIsLoading(true);
    },
    advance: (reported: number) => setProgress((known) => Math.max(known, reported)),
    end(): void {
      isUnderWay.current = false;
      setIsLoading(false);
      setProgress(1);
    },
    fail,
    /** Other refusals come with a page that says more than the app could. */
    refuse({ code, description }: PageFault): void {
      if (code === 404 || code >= 500) fail({ code, description: description || `HTTP ${code}` });
    },
    retry(): void {
      setError(undefined);
      setProgress(0);
      isUnderWay.current = true;
      setIsLoading(true);
    },
  };
}
