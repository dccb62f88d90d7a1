import { hashKey, type Mutation, type MutationKey, type MutationOptions } from "@tanstack/react-query";
import type { ApiClient } from "./client";
import { blockNumberChange, unblockNumberChange } from "./queries/blocked-numbers";
import { deleteUserCallsChange } from "./queries/calls";
import { patchSettingsChange, setLanguageChange } from "./queries/settings";
import { updateUserChange } from "./queries/user";
import {
  deleteSingleVoicemailChange,
  rateVoicemailTranscriptionChange,
  setVoicemailReadStatusChange,
} from "./queries/voicemails";

type Change = MutationOptions<unknown, Error, unknown, unknown> & { mutationKey: MutationKey };

/** Each tells how something shall be from now on, so it may be sent late, and twice. By the hashes of their keys. */
export function repeatableChanges(client: ApiClient): ReadonlyMap<string, Change> {
  const changes = [
    patchSettingsChange(client),
    setLanguageChange(client),
    updateUserChange(client),
    setVoicemailReadStatusChange(client),
    rateVoicemailTranscriptionChange(client),
    deleteSingleVoicemailChange(client),
    blockNumberChange(client),
    unblockNumberChange(client),
    deleteUserCallsChange(client),
  ] as Change[];
  return new Map(changes.map((change) => [hashKey(change.mutationKey), change]));
}

/** The digits of a social security number stay off the device. */
const holdsSecret = ({ body }: { body?: { ssn?: string } }) => body?.ssn !== undefined;

/** Such a deletion means everything: later on, also what nobody has seen yet. */
const namesNothing = (variables: object) => !Object.values(variables).some(Boolean);

export function mayOutlastRestart({ meta, state }: Mutation): boolean {
  const variables = state.variables ?? {};
  // Whoever sends a silent change deals with its failure, and is gone after a restart.
  return meta?.silent !== true && !holdsSecret(variables) && !namesNothing(variables);
}
