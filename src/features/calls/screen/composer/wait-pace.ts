const FIRST_AFTER = 3000;
const NEXT_AFTER = 10_000;
/** Without a keystroke for this long, nobody is typing any more. */
const IDLE_AFTER = 6000;

/** The first message, then the others over and over. */
export const waitMessageAt = (turn: number, first: string, loop: readonly string[]): string | undefined =>
  turn === 0 ? first : loop[(turn - 1) % loop.length];

interface WaitPaceEvents {
  /** The other side has waited long enough for the message of this turn. */
  onDue: (turn: number) => void;
  onAskingChange: (asking: boolean) => void;
}

interface WaitPace {
  typed: (text: string) => void;
  stop: () => void;
}

/** When the other side is asked for patience while a reply is typed. Each reply begins with the first message again. */
export function createWaitPace({ onDue, onAskingChange }: WaitPaceEvents): WaitPace {
  let turn = 0;
  let lastKeystroke = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function due() {
    timer = undefined;
    const isTyping = performance.now() - lastKeystroke <= IDLE_AFTER;
    onAskingChange(isTyping);
    if (!isTyping) return;
    timer = setTimeout(due, NEXT_AFTER);
    onDue(turn++);
  }

  function stop() {
    clearTimeout(timer);
    timer = undefined;
    turn = 0;
    onAskingChange(false);
  }

  return {
    typed(text) {
      if (text.trim() === "") return stop();
      lastKeystroke = performance.now();
      timer ??= setTimeout(due, FIRST_AFTER);
    },
    stop,
  };
}
