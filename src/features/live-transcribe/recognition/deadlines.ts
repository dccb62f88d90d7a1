/** Timers by name: a new one takes the place of the last. */
export function createDeadlines<Name extends string>() {
  const timers = new Map<Name, ReturnType<typeof setTimeout>>();
  const drop = (...names: Name[]) => {
    for (const name of names) clearTimeout(timers.get(name));
  };
  return {
    set(name: Name, ms: number, run: () => void) {
      drop(name);
      timers.set(name, setTimeout(run, ms));
    },
    drop,
    dropAll: () => drop(...timers.keys()),
  };
}
