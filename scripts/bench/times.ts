/** One line of the table: what was measured, usually and at its slowest but for one in twenty. */
export interface Row {
  name: string;
  usual: string;
  slow?: string;
}

export function timesRow(name: string, times: readonly number[]): Row {
  const sorted = times.toSorted((a, b) => a - b);
  const at = (share: number) => milliseconds(sorted[Math.floor(sorted.length * share)] ?? Number.NaN);
  return { name, usual: at(0.5), slow: at(0.95) };
}

export function milliseconds(value: number): string {
  if (value < 0.1) return `${Math.round(value * 1000)} µs`;
  return `${value < 10 ? value.toFixed(1) : Math.round(value)} ms`;
}
