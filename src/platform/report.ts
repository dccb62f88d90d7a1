export type Report = (what: string, details?: Record<string, unknown>) => void;

let listener: Report = () => {};

/** Tells the app's log, which lies above the phone's modules, what becomes of them. */
export const report: Report = (what, details) => listener(what, details);

export function onReport(next: Report): void {
  listener = next;
}
