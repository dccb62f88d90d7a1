import type { Href } from "expo-router";
import type { FlowStateMeta } from "./types";

/** The key with the most segments; of equals the one that sorts first. */
export function pickDeepestKey(keys: readonly string[]): string | null {
  const depth = (key: string) => key.split(".").length;
  return (
    [...keys].sort((first, second) => depth(second) - depth(first) || first.localeCompare(second))[0] ?? null
  );
}

/** What a machine's snapshot answers; the types of actors in general don't know it. */
export interface MachineSnapshotView<TEvent = { type: string }> {
  value: unknown;
  context: Record<string, unknown>;
  status: string;
  can(event: TEvent): boolean;
  matches(value: unknown): boolean;
  /** By the ids of the active states. */
  getMeta(): Record<string, unknown>;
}

export const asMachineSnapshot = (snapshot: unknown) => snapshot as MachineSnapshotView;

/** What the deepest active state with a meta says, and the route that it stands for. */
export function resolveStep<TMeta extends FlowStateMeta>(
  snapshot: Pick<MachineSnapshotView, "getMeta">,
): { meta: TMeta; href: Href } | null {
  const metaById = snapshot.getMeta() as Record<string, TMeta | undefined>;
  const key = pickDeepestKey(Object.keys(metaById));
  const meta = key === null ? undefined : metaById[key];
  if (key === null || !meta) return null;
  return { meta, href: meta.href ?? (`/${key.split(".").at(-1)}` as Href) };
}
