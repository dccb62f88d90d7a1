/*
 * Turns calls such as `toast.success("Saved")` into records in the toast store; nothing is drawn
 * here. Each way of showing a toast picks an id, sets the type and hands the record to `addToast`,
 * which updates a toast that already has that id. `promise` builds on this: it settles on one id
 * at the start, shows the loading toast under it and later writes the outcome over the same
 * record.
 */
import type { ReactElement } from "react";
import {
  addToast,
  dismissToast,
  getToasts,
  isToastActive,
  type ToastAction,
  type ToastData,
  type ToastId,
  type ToastText,
  type ToastType,
} from "./store";

type ToastOptions = Partial<Omit<ToastData, "type" | "title" | "customRender">>;

/**
 * Marks an answer as a message with options. An object that merely has a `message` is not taken
 * for one, since the check looks for this symbol.
 */
export const PROMISE_RESULT_BRAND: unique symbol = Symbol("promise-result");

/** What a phase of `promise` may answer with to bring options of its own. */
type PromiseResult = ToastOptions & { [PROMISE_RESULT_BRAND]: true; message: ToastText };

type Outcome<Value> = ToastText | PromiseResult | ((value: Value) => ToastText | PromiseResult);

interface PromiseOptions<Value> extends ToastOptions {
  loading?: ToastText;
  success?: Outcome<Value>;
  error?: Outcome<unknown>;
  finally?: () => void;
}

type Show = (title: ToastText, options?: ToastOptions) => ToastId;

interface FixedMethods {
  /** Stays until it is dismissed or replaced. */
  loading: Show;
  custom(render: (id: ToastId) => ReactElement, options?: ToastOptions): ToastId;
  /** One toast that goes from loading to the outcome. */
  promise<Value>(
    source: Promise<Value> | (() => Promise<Value>),
    options: PromiseOptions<Value>,
  ): { unwrap(): Promise<Value> };
  /** All toasts without an id. */
  dismiss(id?: ToastId): void;
  getToasts(): ToastData[];
}

/**
 * A type named like a fixed method, for example "loading", is left out of the plain methods, so
 * the fixed signature is the one that callers see.
 */
export type ToastApi<Type extends ToastType> = Show &
  Record<Exclude<Type, keyof FixedMethods>, Show> &
  FixedMethods;

export function isToastAction(value: unknown): value is ToastAction {
  return typeof value === "object" && value !== null && "label" in value && "onClick" in value;
}

function isPromiseResult(value: unknown): value is PromiseResult {
  return typeof value === "object" && value !== null && PROMISE_RESULT_BRAND in value;
}

let lastId = 0;
/**
 * Uses `??`, so an id of 0 or an empty string is kept as given. The counter is shared by the whole
 * module and gives 1 first.
 */
const idFor = (id: ToastId | null | undefined): ToastId => id ?? ++lastId;

function add(toast: Omit<ToastData, "id">, id: ToastId | undefined): ToastId {
  const chosen = idFor(id);
  addToast({ ...toast, id: chosen });
  return chosen;
}

const showAs =
  (type: ToastType): Show =>
  (title, options) =>
    add({ ...options, title, type }, options?.id);

/**
 * The duration comes after the spread on purpose: a caller's own value must not close a toast that
 * is still waiting.
 */
const showLoading: Show = (title, options) =>
  showAs("loading")(title, { ...options, duration: Number.POSITIVE_INFINITY });

function showPromise<Value>(
  source: Promise<Value> | (() => Promise<Value>),
  { loading, success, error, finally: afterwards, ...options }: PromiseOptions<Value>,
) {
  // Chosen before anything is shown, because the loading toast and the outcome find each other by
  // this id alone.
  const id = idFor(options.id);
  const promise = typeof source === "function" ? source() : source;
  if (loading !== undefined) showLoading(loading, { ...options, id });

  function settle<Result>(type: ToastType, outcome: Outcome<Result> | undefined, value: Result) {
    // Asked only if a loading toast was shown. Without one, no active toast is the normal state
    // and the outcome must still appear.
    const wasClosed = loading !== undefined && !isToastActive(id);
    if (wasClosed) return;
    if (outcome === undefined) return dismissToast(id);
    // An outcome function may throw. From the success case the error travels down the chain to
    // `catch`, which then shows the error outcome with it.
    const answer = typeof outcome === "function" ? outcome(value) : outcome;
    // The loading toast never closes by itself; its outcome does.
    const common = { ...options, duration: undefined };
    if (isPromiseResult(answer)) {
      // Takes the message and the brand out so that neither ends up in the stored record. The
      // remaining options come after the common ones, so a duration of 500 replaces the undefined
      // there, while id and type come last and can't be changed.
      const { message, [PROMISE_RESULT_BRAND]: _, ...own } = answer;
      addToast({ ...common, ...own, title: message, id, type });
    } else {
      addToast({ ...common, title: answer, id, type });
    }
  }

  // `catch` stands after `then` to cover both a rejected source and a success function that
  // throws. `finally` comes last and also runs when the loading toast was closed early.
  void promise
    .then((value) => settle("success", success, value))
    .catch((reason: unknown) => settle("error", error, reason))
    .finally(afterwards);
  // Returns the source promise, not the chain above, so the caller gets the plain value or the
  // original rejection even though a toast has shown it.
  return { unwrap: () => promise };
}

const fixedMethods: FixedMethods = {
  loading: showLoading,
  custom: (customRender, options) => add({ ...options, type: "default", customRender }, options?.id),
  promise: showPromise,
  dismiss: dismissToast,
  getToasts,
};

/** The toast functions, with a method for each type that has a look. */
export function buildToastApi<Type extends ToastType>(looks: Record<Type, unknown>): ToastApi<Type> {
  const shows = Object.fromEntries(
    (Object.keys(looks) as Type[]).map((type) => [type, showAs(type)]),
  ) as Record<Exclude<Type, keyof FixedMethods>, Show>;
  const show: Show = (title, options) => showAs("default")(title, options);
  // The fixed methods are assigned last and so win over a look of the same name.
  return Object.assign(show, shows, fixedMethods);
}
