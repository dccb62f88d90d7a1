import type { ModalBottomSheetHandle } from "#/src/design-system/modal-bottom-sheet";
import { errorToString } from "#/src/foundation/error-to-string";

const NOT_THERE_YET = /no\b.*\b(handler|function)\b.*\bregistered|not (yet )?registered/i;
const GONE = /(unable to|can ?not|can't|could ?n[o']t) find\b.*\bview\b/i;

/** Ignores the refusal of a native sheet that isn't ready yet or is closed already. Throws all other errors. */
export function ignoreKnownPartialExpandRejection(error: unknown): void {
  const text = errorToString(error, "");
  if (/partialExpand/i.test(text) && (NOT_THERE_YET.test(text) || GONE.test(text))) return;
  throw error;
}

export async function requestPartialExpand(sheet: ModalBottomSheetHandle | null): Promise<void> {
  try {
    await sheet?.partialExpand();
  } catch (error) {
    ignoreKnownPartialExpandRejection(error);
  }
}
