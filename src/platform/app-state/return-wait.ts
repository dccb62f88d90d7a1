import { appState } from ".";

const SETTLE_MS = 1000;
const NO_DEPARTURE_MS = 4000;
const CAP_MS = 120_000;

export interface ReturnWait {
  start(): void;
  cancel(): void;
  /** Never rejects. */
  wait: Promise<void>;
}

/** Waits until the user has come back from a screen of the phone, such as its dialer, and stays in the app. */
export function createReturnWait(): ReturnWait {
  let hasStarted = false;
  let hasLeft = false;
  let isFinished = false;
  let settle: ReturnType<typeof setTimeout> | undefined;
  let noDeparture: ReturnType<typeof setTimeout> | undefined;
  let cap: ReturnType<typeof setTimeout> | undefined;
  let resolveWait = () => {};
  const wait = new Promise<void>((resolve) => {
    resolveWait = resolve;
  });

  const finish = () => {
    if (isFinished) return;
    isFinished = true;
    subscription.remove();
    for (const timer of [settle, noDeparture, cap]) clearTimeout(timer);
    resolveWait();
  };
  const follow = () => {
    if (!hasStarted) return;
    clearTimeout(settle);
    if (appState.current() !== "active") hasLeft = true;
    else if (hasLeft) settle = setTimeout(finish, SETTLE_MS);
  };
  const subscription = appState.onChange(follow);

  return {
    start() {
      if (isFinished) return;
      hasStarted = true;
      follow();
      noDeparture = setTimeout(() => {
        if (!hasLeft) finish();
      }, NO_DEPARTURE_MS);
      cap = setTimeout(finish, CAP_MS);
    },
    cancel: finish,
    wait,
  };
}
