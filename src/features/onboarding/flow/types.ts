import type { Href } from "expo-router";
import type { Actor, AnyStateMachine, ContextFrom, EventFrom, InspectionEvent, SnapshotFrom } from "xstate";

export type NavMode = "replace" | "push";

export interface FlowOptions<TMachine extends AnyStateMachine> {
  /** Stores `allowKeys` of the context, from which the machine finds its state when the app is started again. */
  storage?: {
    key: string;
    /** Progress that was stored with another version is ignored. */
    schemaVersion: number;
    allowKeys: readonly (keyof ContextFrom<TMachine> & string)[];
  };
  navMode?: NavMode;
  /** Called for each new actor. The inspector that it returns receives the actor's events. */
  inspector?: () => { next(event: InspectionEvent): void };
  logger?: {
    warn(message: string): void;
    error(message: string, context: Record<string, unknown>): void;
  };
}

/** The fields of a state's meta that are used in this folder. */
export interface FlowStateMeta {
  /** The state's route. By default, it is "/" and the state's name. */
  href?: Href;
  /** False keeps the router where it is. */
  routable?: boolean;
}

export interface FlowRunInput<TMachine extends AnyStateMachine> {
  serverContext?: Partial<ContextFrom<TMachine>>;
}

export type EventType<TMachine extends AnyStateMachine> = EventFrom<TMachine>["type"];

/** The fields of the event besides `type`. */
type EventPayload<TEvent, TType> = TEvent extends { type: infer TTypes }
  ? TType extends TTypes
    ? Omit<TEvent, "type">
    : never
  : never;

/** The payload is optional if all its fields are. */
export type SendEvent<TEvent, TType> = (
  ...payload: Record<never, never> extends EventPayload<TEvent, TType>
    ? [payload?: EventPayload<TEvent, TType>]
    : [payload: EventPayload<TEvent, TType>]
) => void;

/** Sends the first of several events that the machine accepts at the moment, or none. */
type Cascade = () => void;

export interface FlowController<TMachine extends AnyStateMachine> {
  send(event: EventFrom<TMachine>): void;
  can(event: EventFrom<TMachine>): boolean;
  snapshot(): SnapshotFrom<TMachine>;
  /** Calls the listener at each change, before any screen shows it. Returns the function that removes the listener. */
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
