/** One line of the table: `usual` is the median, and `slow` the 95th percentile. */
export interface Row {
  name: string;
  usual: string;
  slow?: string;
  /** What a user would feel: beyond it the measurement fails. */
  limit?: string;
  isBeyond?: boolean;
}

function at(times: readonly number[], share: number): number {
  const sorted = times.toSorted((a, b) => a - b);
  return sorted[Math.floor(sorted.length * share)] ?? Number.NaN;
}

export const median = (values: readonly number[]): number => at(values, 0.5);

export const timesRow = (name: string, times: readonly number[]): Row => ({
  name,
  usual: milliseconds(median(times)),
  slow: milliseconds(at(times, 0.95)),
});

/** A figure that is the same on every machine, and the most that it may be. */
export const limitedRow = (name: string, value: number, most: number, unit: string): Row => ({
  name,
  usual: `${value < 10 && !Number.isInteger(value) ? value.toFixed(1) : Math.round(value)} ${unit}`,
  limit: `${most} ${unit}`,
  isBeyond: !(value <= most),
});

/** How many times as long the same thing takes with much data as with little. */
export const growthRow = (name: string, few: readonly number[], many: readonly number[], most: number): Row =>
  limitedRow(name, median(many) / median(few), most, "×");

export function milliseconds(value: number): string {
  if (value < 0.1) return `${Math.round(value * 1000)} µs`;
  return `${value < 10 ? value.toFixed(1) : Math.round(value)} ms`;
}
