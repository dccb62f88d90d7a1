/** Which transcripts of a tab are chosen. "all" covers those that are not loaded yet. */
type TranscriptSelection =
  | { mode: "none" }
  | { mode: "some"; ids: ReadonlySet<string> }
  | { mode: "all"; excludedIds: ReadonlySet<string> };

export const emptySelection = (): TranscriptSelection => ({ mode: "none" });

export const someSelection = (ids: ReadonlySet<string>): TranscriptSelection =>
  ids.size > 0 ? { mode: "some", ids } : emptySelection();

export const allSelection = (excludedIds: ReadonlySet<string> = new Set()): TranscriptSelection => ({
  mode: "all",
  excludedIds,
});

function toggled(ids: ReadonlySet<string>, uid: string): ReadonlySet<string> {
  const next = new Set(ids);
  if (!next.delete(uid)) next.add(uid);
  return next;
}

export function toggleInSelection(selection: TranscriptSelection, uid: string): TranscriptSelection {
  if (selection.mode === "all") return allSelection(toggled(selection.excludedIds, uid));
  return someSelection(toggled(selection.mode === "some" ? selection.ids : new Set(), uid));
}

/** Takes over what a list shows as chosen. It knows the loaded transcripts alone. */
export function replaceSelection(
  selection: TranscriptSelection,
  loadedUids: readonly string[],
  chosenUids: readonly string[],
): TranscriptSelection {
  const chosen = new Set(chosenUids);
  if (selection.mode !== "all") return someSelection(chosen);
  const loaded = new Set(loadedUids);
  return allSelection(
    new Set([
      ...[...selection.excludedIds].filter((uid) => !loaded.has(uid)),
      ...loadedUids.filter((uid) => !chosen.has(uid)),
    ]),
  );
}

export function getSelectedUids(
  selection: TranscriptSelection,
  loadedUids: readonly string[],
): ReadonlySet<string> {
  if (selection.mode === "some") return selection.ids;
  if (selection.mode === "none") return new Set();
  return new Set(loadedUids.filter((uid) => !selection.excludedIds.has(uid)));
}
