/*
 * Holds one action back until the debug sheet has been closed for half a second, or runs it at
 * once if the sheet is closed and nothing waits. Opening the sheet meanwhile closes it again and
 * starts the wait over. The waiting action, its timer and its deadline are shared by the whole
 * module.
 */
import { debugActions, useDebugStore } from "#/src/foundation/debug";

const DEBUG_SHEET_DISMISS_FALLBACK_MS = 500;

let waiting: (() => void) | undefined;
let timer: ReturnType<typeof setTimeout> | undefined;
let deadline = 0;

const isSheetOpen = () => useDebugStore.getState().panelOpen;

function restartTimer(ms: number) {
  clearTimeout(timer);
  timer = setTimeout(flushPendingDebugSheetDismissAction, ms);
}

function closeAndArm() {
  deadline = Date.now() + DEBUG_SHEET_DISMISS_FALLBACK_MS;
  debugActions.setPanelOpen(false);
  restartTimer(DEBUG_SHEET_DISMISS_FALLBACK_MS);
}

function flushPendingDebugSheetDismissAction(): void {
  const timeLeft = deadline - Date.now();
  if (waiting && isSheetOpen()) {
    closeAndArm();
  } else if (waiting && timeLeft > 0) {
    // The timer can fire ahead of the deadline if the clock was set back; then the rest is waited
    // out.
    restartTimer(timeLeft);
  } else {
    const action = waiting;
    // Cleared before the action runs, so that an action which itself calls
    // runAfterDebugSheetDismiss finds nothing waiting.
    waiting = undefined;
    deadline = 0;
    clearTimeout(timer);
    action?.();
  }
}

/** Closes the debug sheet first, so that what the action opens isn't covered. The latest action counts. */
export function runAfterDebugSheetDismiss(action: () => void): void {
  if (waiting || isSheetOpen()) {
    waiting = action;
    if (isSheetOpen()) closeAndArm();
  } else {
    action();
  }
}

useDebugStore.subscribe(({ panelOpen }, before) => {
  if (waiting && panelOpen && !before.panelOpen) closeAndArm();
});
