import type { Callback, Host } from "./host";

export type Timers = ReturnType<typeof createTimers>;

/** As JavaTimerManager: while the app isn't in front, its timers fire only as long as a headless task lasts. */
export function createTimers(host: Host) {
  let isPaused = false;
  const tasks = new Set<number>();
  const due = new Map<number, Callback>();
  const canFire = () => !isPaused || (tasks.size > 0 && !host.settings.stopsFrames);
  function catchUp(): void {
    if (!canFire()) return;
    for (const [id, fire] of due) {
      due.delete(id);
      fire();
    }
  }
  const begin = (start: Host["setTimeout"]) => (fire: Callback, delay: number) => {
    const id: number = start(() => void (canFire() ? fire() : due.set(id, fire)), delay);
    return id;
  };

  return {
    once: begin(host.setTimeout),
    repeatedly: begin(host.setInterval),
    clear(id: number): void {
      due.delete(id);
      host.clear(id);
    },
    isPaused: () => isPaused,
    pause(paused: boolean): void {
      isPaused = paused;
      catchUp();
    },
    taskStarted(id: number): void {
      tasks.add(id);
      catchUp();
    },
    taskFinished: (id: number) => void tasks.delete(id),
  };
}
