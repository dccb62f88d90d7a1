import { t } from "@lingui/core/macro";
import type { CallEntry } from "../engine/types";

/** Whom the call was with, those who left early included. */
export function getCallTitle({ participants, displayName, otherSideNumber }: CallEntry): string {
  const names = [...participants.values()].map((party) => party.displayName.trim()).filter(Boolean);
  if (names.length > 1) return names.join(", ");
  return (
    displayName ||
    names[0] ||
    participants.get(otherSideNumber)?.displayName ||
    otherSideNumber ||
    t`Unknown caller`
  );
}
