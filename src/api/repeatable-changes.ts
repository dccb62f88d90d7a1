import { hashKey, type Mutation, type MutationKey, type MutationOptions } from "@tanstack/react-query";
import type { MayMeanAll } from "./changes";
import type { ApiClient } from "./client";
import { blockNumberChange, unblockNumberChange } from "./queries/blocked-numbers";
import { deleteUserCallsChange, patchCallChange } from "./queries/calls";
import { changeDictionaryChange, patchSettingsChange, setLanguageChange } from "./queries/settings";
import { updateUserChange } from "./queries/user";
import {
  deleteAllVoicemailsChange,
  deleteSingleVoicemailChange,
  rateVoicemailTranscriptionChange,
  setVoicemailReadStatusChange,
} from "./queries/voicemails";

type Change = MutationOptions<unknown, Error, unknown, unknown> & { mutationKey: MutationKey };

/** Changes that may be sent late or twice, since the result is the same. Keyed by the hashes of their mutation keys. */
export function repeatableChanges(client: ApiClient): ReadonlyMap<string, Change> {
  const changes = [
    patchSettingsChange(client),
    setLanguageChange(client),
    changeDictionaryChange(client),
    updateUserChange(client),
    setVoicemailReadStatusChange(client),
    rateVoicemailTranscriptionChange(client),
    deleteSingleVoicemailChange(client),
    deleteAllVoicemailsChange(client),
    blockNumberChange(client),
    unblockNumberChange(client),
    deleteUserCallsChange(client),
    patchCallChange(client),
  ] as Change[];
  return new Map(changes.map((change) => [hashKey(change.mutationKey), change]));
}

/** The digits of a social security number stay off the device. */
const holdsSecret = ({ body }: { body?: { ssn?: string } }) => body?.ssn !== undefined;

/** The variables for sending a change after a restart; undefined if it must not be sent then. */
export function variablesAfterRestart({ meta, state }: Mutation): object | undefined {
  const variables = state.variables ?? {};
  // The screen that sends a silent change handles its failure, and is gone after a restart.
  if (meta?.silent === true || holdsSecret(variables)) return undefined;
  return { ...variables, isAll: undefined } satisfies MayMeanAll;
}
