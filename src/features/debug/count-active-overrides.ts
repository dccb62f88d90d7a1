import type { DebugPanel } from "#/src/foundation/debug";

/** How many of the panel's controls stand elsewhere than by default. */
export const countActiveOverrides = (
  { controls }: Pick<DebugPanel, "controls">,
  values: Readonly<Record<string, unknown>> | undefined,
): number =>
  values
    ? controls.filter(({ key, defaultValue }) => values[key] !== undefined && values[key] !== defaultValue)
        .length
    : 0;
