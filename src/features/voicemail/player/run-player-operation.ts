import { getLogger } from "#/src/foundation/logger";

export const logger = getLogger("voicemail-player");

/** How the phone says that the player behind an object is gone. */
const RELEASED = [
  "already released",
  "NativeSharedObjectNotFoundException",
  "Unable to find the native shared object",
  "Cannot use shared object",
];

const isReleased = (error: unknown) => RELEASED.some((marker) => String(error).includes(marker));

/** The phone may take its player away at any time, so no call into it may fail its caller. */
export function runPlayerOperation(label: string, operation: () => unknown): boolean {
  const report = (error: unknown) => {
    if (!isReleased(error)) logger.warn(`voicemail player ${label} failed`, { error });
  };
  try {
    const result = operation();
    if (result instanceof Promise) result.catch(report);
    return true;
  } catch (error) {
    report(error);
    return false;
  }
}
