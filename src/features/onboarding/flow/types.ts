import type { Href } from "expo-router";
import type { Actor, AnyStateMachine, ContextFrom, EventFrom, InspectionEvent, SnapshotFrom } from "xstate";

export type NavMode = "replace" | "push";

export interface FlowOptions<TMachine extends AnyStateMachine> {
  /** Keeps `allowKeys` of the context across launches; the state itself is found anew from them. */
  storage?: {
    key: string;
    /** A value stored under another version is dropped. */
    schemaVersion: number;
    allowKeys: readonly (keyof ContextFrom<TMachine> & string)[];
  };
  navMode?: NavMode;
  /** Called for each actor, with what it then does. */
  inspector?: () => { next(event: InspectionEvent): void };
  logger?: {
    warn(message: string): void;
    error(message: string, context: Record<string, unknown>): void;
  };
}

/** What the layer itself reads of a state's meta. */
export interface FlowStateMeta {
  /** Without it the route is "/" and the state's own name. */
  href?: Href;
  /** False keeps the router where it is. */
  routable?: boolean;
}

export interface FlowRunInput<TMachine extends AnyStateMachine> {
  serverContext?: Partial<ContextFrom<TMachine>>;
}

export type EventType<TMachine extends AnyStateMachine> = EventFrom<TMachine>["type"];

/** The fields that an event of the type carries besides it. */
type EventPayload<TEvent, TType> = TEvent extends { type: infer TTypes }
  ? TType extends TTypes
    ? Omit<TEvent, "type">
    : never
  : never;

/** The payload may be left out where the event needs none. */
export type SendEvent<TEvent, TType> = (
  ...payload: Record<never, never> extends EventPayload<TEvent, TType>
    ? [payload?: EventPayload<TEvent, TType>]
    : [payload: EventPayload<TEvent, TType>]
) => void;

/** Sends the first event of its cascade that the machine accepts; without one it does nothing. */
type Cascade = () => void;

export interface FlowController<TMachine extends AnyStateMachine> {
  send(event: EventFrom<TMachine>): void;
  can(event: EventFrom<TMachine>): boolean;
  snapshot(): SnapshotFrom<TMachine>;
  /** The listener runs at once at each change, before any screen shows it; the answer takes it away. */
  subscribe(listener: (snapshot: SnapshotFrom<TMachine>) => void): () => void;
  onNext: Cascade;
  onBack: Cascade;
  onSkip: Cascade;
  onRetry: Cascade;
  onExit: Cascade;
}

export interface FlowRegistration<TMachine extends AnyStateMachine> {
  actor: Actor<TMachine>;
  requestReset(): void;
  persister: { clear(): void } | null;
}

export interface FlowRegistry<TMachine extends AnyStateMachine> {
  setActor(actor: Actor<TMachine>, requestReset: () => void): void;
  clearActor(actor: Actor<TMachine>): void;
  setPersister(actor: Actor<TMachine>, persister: { clear(): void }): void;
}
