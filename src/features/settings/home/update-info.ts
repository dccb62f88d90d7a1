import type { RunningUpdate } from "#/src/platform/updates/contract";

const SHORT = 4;

/** Tells builds apart that share a version; the line isn't translated. */
export function getUpdateInfo(
  isEnabled: boolean,
  { runtimeVersion, isEmbeddedLaunch, updateId, channel }: RunningUpdate,
): string | undefined {
  const runtime = runtimeVersion?.slice(0, SHORT);
  const update = isEmbeddedLaunch ? undefined : updateId?.slice(0, SHORT);
  if (!isEnabled || (!runtime && !update)) return undefined;
  const label = isEmbeddedLaunch ? "Embedded bundle" : ["Update", channel].filter(Boolean).join(" ");
  return [label, update, runtime && `runtime ${runtime}`].filter(Boolean).join(" · ");
}
