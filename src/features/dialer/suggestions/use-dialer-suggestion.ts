import { startTransition, useEffect, useState } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { type DialerContactSuggestion, MavuContactsModule } from "#/src/platform/contacts";
import { usePermission } from "#/src/services/permissions";
import { getNationalDigits, getTypedDigits, suggestionMatchesInput, type TypedDigits } from "./matching";

const DIALER_SUGGESTION_MIN_DIGITS = 2;
const DIALER_SUGGESTION_DEBOUNCE_MS = 120;
const DIALER_SUGGESTION_LIMIT = 1;

const logger = getLogger("dialer-suggestions");

/** Lets the phone index its contacts anew; answers false if that couldn't be started. */
function refreshDialerSuggestionIndex(countryCode: string): boolean {
  try {
    MavuContactsModule.invalidateDialerContactSuggestions();
    MavuContactsModule.warmDialerContactSuggestions(countryCode).catch((error) =>
      logger.warn("failed to warm dialer suggestion index", { error }),
    );
    return true;
  } catch (error) {
    logger.warn("failed to refresh dialer suggestion index", { error });
    return false;
  }
}

function getCallingCode(rawValue: string, countryCode: string): string | null {
  try {
    return MavuContactsModule.getCountryCode(rawValue, countryCode);
  } catch {
    return null;
  }
}

async function findSuggestion(
  rawValue: string,
  countryCode: string,
  typed: TypedDigits,
): Promise<DialerContactSuggestion | undefined> {
  const digits = rawValue.startsWith("+")
    ? getNationalDigits(rawValue, countryCode, getCallingCode(rawValue, countryCode))
    : typed.rawInputDigits;
  // A calling code alone would offer half of the address book.
  if (digits.length < DIALER_SUGGESTION_MIN_DIGITS) return undefined;
  const found = await MavuContactsModule.getDialerContactSuggestions(
    rawValue,
    countryCode,
    DIALER_SUGGESTION_LIMIT,
  );
  return found.find((suggestion) => suggestionMatchesInput(suggestion, typed));
}

/** Builds the index ahead of use and again at each return to the app; answers how often it was built again. */
function useSuggestionIndex(isAllowed: boolean, countryCode: string): number {
  const [refreshes, setRefreshes] = useState(0);
  useEffect(() => {
    if (!isAllowed) return;
    refreshDialerSuggestionIndex(countryCode);
    const subscription = appState.onChange((state) => {
      if (state === "active" && refreshDialerSuggestionIndex(countryCode)) setRefreshes((count) => count + 1);
    });
    return () => subscription.remove();
  }, [isAllowed, countryCode]);
  return refreshes;
}

/** The contact whose number continues the typed one. The previous suggestion stays until the next search has ended. */
export function useDialerSuggestion(rawValue: string, countryCode: string) {
  const contacts = usePermission("contacts");
  const isAllowed = contacts.isAllowed;
  const refreshes = useSuggestionIndex(isAllowed, countryCode);
  const [suggestion, setSuggestion] = useState<DialerContactSuggestion>();

  const typed = getTypedDigits(rawValue, countryCode);
  const isSearchable =
    isAllowed && typed.inputE164Digits.length >= DIALER_SUGGESTION_MIN_DIGITS && !/[*#]/.test(rawValue);

  // biome-ignore lint/correctness/useExhaustiveDependencies: the digits follow from the number, and a new index may answer otherwise
  useEffect(() => {
    const show = (next?: DialerContactSuggestion) => startTransition(() => setSuggestion(next));
    if (!isSearchable) {
      show();
      return;
    }
    let isNewest = true;
    const timer = setTimeout(() => {
      findSuggestion(rawValue, countryCode, typed).then(
        (found) => isNewest && show(found),
        (error) => {
          if (!isNewest) return;
          logger.warn("failed to fetch dialer suggestions", { error });
          show();
        },
      );
    }, DIALER_SUGGESTION_DEBOUNCE_MS);
    return () => {
      isNewest = false;
      clearTimeout(timer);
    };
  }, [rawValue, countryCode, isSearchable, refreshes]);

  return { suggestion: isSearchable ? suggestion : undefined, typed };
}
