import { getLogger } from "#/src/foundation/logger";
import { MavuRtc } from "#/src/platform/rtc";
import type { MavuRtc as RtcModule } from "#/src/platform/rtc/contract";

type Registration = Extract<keyof RtcModule, `on${string}`>;
type Values<Name extends Registration> = Parameters<Parameters<RtcModule[Name]>[0]>;

/** What to do at each event of the calling module. */
export type CallListeners = { [Name in Registration]: (...values: Values<Name>) => void };

const logger = getLogger("call-listeners");

let current: CallListeners | undefined;

function handle<Name extends Registration>(name: Name, values: Values<Name>): void {
  const event = name.charAt(2).toLowerCase() + name.slice(3);
  // Captions are private, and never logged.
  if (name !== "onTranscriptionReceived") logger.debug(`[${event}]`, { values });
  try {
    current?.[name](...values);
  } catch (error) {
    logger.error(`[${event}] failed to process event`, { callId: values[0], error });
  }
}

function register<Name extends Registration>(name: Name): void {
  const callback = (...values: Values<Name>) => handle(name, values);
  (MavuRtc[name] as (callback: (...values: Values<Name>) => void) => void)(callback);
}

/**
 * The module takes its callbacks once, for the life of the process. Mounting the app again, or a hot reload of the
 * listeners, only changes where the events lead.
 */
export function routeCallEvents(listeners: CallListeners): void {
  const isRegistered = current !== undefined;
  current = listeners;
  if (!isRegistered) for (const name of Object.keys(listeners) as Registration[]) register(name);
}
