import { useState } from "react";
import type { ProfileChangeError } from "./errors";

/** A field that follows the user's record until the user writes in it. */
export function useProfileField(recorded: string | undefined) {
  const [typed, setTyped] = useState<string>();
  const [error, setError] = useState<ProfileChangeError>();
  return {
    value: typed ?? recorded ?? "",
    error,
    setError,
    change(text: string): void {
      setTyped(text);
      setError(undefined);
    },
  };
}
