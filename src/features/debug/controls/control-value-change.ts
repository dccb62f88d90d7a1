import type { DebugControl } from "#/src/foundation/debug";

type Values = Readonly<Record<string, unknown>>;

/** Everything that one change of a control writes. */
export const getControlValueChange = (control: DebugControl, value: unknown, values: Values): Values =>
  control.getValueChange?.(value, values) ?? { [control.key]: value };
