/*
 * Keeps selected context fields in the flow storage as JSON with a schema version, or does nothing
 * behind the same methods if the flow has no storage options.
 */
import type { AnyStateMachine, ContextFrom } from "xstate";
import { getFlowStorage } from "./storage";
import type { FlowOptions } from "./types";

/** Reads and writes the part of a machine's context that is kept when the app is closed. */
export function createPersister<TMachine extends AnyStateMachine>(storage: FlowOptions<TMachine>["storage"]) {
  type Context = Partial<ContextFrom<TMachine>>;
  if (!storage) return { restore: (): Context | undefined => undefined, write() {}, clear() {} };
  const { key, schemaVersion, allowKeys } = storage;

  const pick = (context: Record<string, unknown>) =>
    Object.fromEntries(allowKeys.filter((name) => name in context).map((name) => [name, context[name]]));

  return {
    restore(): Context | undefined {
      try {
        // A missing entry parses to null and, like a record of another version, gives undefined.
        const stored: unknown = JSON.parse(getFlowStorage().getItem(key) ?? "null");
        if (!isRecord(stored) || stored.version !== schemaVersion || !isRecord(stored.context)) return;
        // Picked again on reading, so a field that has since left allowKeys isn't restored from an
        // old record.
        return pick(stored.context) as Context;
      } catch {
        // Text that isn't JSON, or a storage that throws, counts as no stored progress.
        return undefined;
      }
    },
    write(context: Record<string, unknown>): void {
      getFlowStorage().setItem(key, JSON.stringify({ version: schemaVersion, context: pick(context) }));
    },
    clear(): void {
      getFlowStorage().removeItem(key);
    },
  };
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === "object" && value !== null;
