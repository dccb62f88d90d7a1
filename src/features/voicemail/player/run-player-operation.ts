import { getLogger } from "#/src/foundation/logger";

export const logger = getLogger("voicemail-player");

/** Parts of the errors that the phone throws when it has already removed the player. */
const RELEASED = [
  "already released",
  "NativeSharedObjectNotFoundException",
  "Unable to find the native shared object",
  "Cannot use shared object",
];

const isReleased = (error: unknown) => RELEASED.some((marker) => String(error).includes(marker));

/** Runs an operation on the player and never throws, since the phone may remove its player at any time. */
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
