import type { MavuRtc } from "./contract";

type Registration = Extract<keyof MavuRtc, `on${string}`>;
type Callback<Name extends Registration> = Parameters<MavuRtc[Name]>[0];
type Callbacks = { [Name in Registration]?: Callback<Name> };

/** One callback for each event; a later registration replaces the former. */
export function createCallbacks() {
  const callbacks: Callbacks = {};
  return {
    register:
      <Name extends Registration>(name: Name) =>
      (callback: Callback<Name>): void => {
        (callbacks as Record<Name, Callback<Name>>)[name] = callback;
      },
    emit<Name extends Registration>(name: Name, ...values: Parameters<Callback<Name>>): void {
      (callbacks[name] as ((...values: Parameters<Callback<Name>>) => void) | undefined)?.(...values);
    },
  };
}
