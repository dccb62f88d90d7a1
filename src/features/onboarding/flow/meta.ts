import type { Href } from "expo-router";
import type { FlowStateMeta } from "./types";

/** The key with the most segments; among several, the first in alphabetical order. */
export function pickDeepestKey(keys: readonly string[]): string | null {
  const depth = (key: string) => key.split(".").length;
  return (
    [...keys].sort((first, second) => depth(second) - depth(first) || first.localeCompare(second))[0] ?? null
  );
}

/** The parts of a machine's snapshot that the library's type for actors in general lacks. */
export interface MachineSnapshotView<TEvent = { type: string }> {
  value: unknown;
  context: Record<string, unknown>;
  status: string;
  can(event: TEvent): boolean;
  matches(value: unknown): boolean;
  /** The keys are the ids of the active states. */
  getMeta(): Record<string, unknown>;
}

export const asMachineSnapshot = (snapshot: unknown) => snapshot as MachineSnapshotView;

/** The meta of the deepest active state that has one, and its route. */
export function resolveStep<TMeta extends FlowStateMeta>(
  snapshot: Pick<MachineSnapshotView, "getMeta">,
): { meta: TMeta; href: Href } | null {
  const metaById = snapshot.getMeta() as Record<string, TMeta | undefined>;
  const key = pickDeepestKey(Object.keys(metaById));
  const meta = key === null ? undefined : metaById[key];
  if (key === null || !meta) return null;
  return { meta, href: meta.href ?? (`/${key.split(".").at(-1)}` as Href) };
}
