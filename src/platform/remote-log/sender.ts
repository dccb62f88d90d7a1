interface LogEntry {
  status: string;
  message: string;
  usr?: { id: string; email?: string };
  context: object;
}

const SEND_DELAY_MS = 5000;
const WAITING_LIMIT = 200;

const plain = (_key: string, value: unknown) => {
  if (typeof value === "bigint") return String(value);
  if (!(value instanceof Error)) return value;
  return { ...value, name: value.name, message: value.message, stack: value.stack };
};

/** An entry whose context can't be written as JSON (a cycle, a throwing getter) goes without it. */
function toJson({ context, ...entry }: LogEntry & { date: number }): string {
  try {
    return JSON.stringify({ ...entry, context }, plain);
  } catch {
    return JSON.stringify(entry, plain);
  }
}

/** Sends entries in batches; those of a failed batch wait for the next one. */
export function createSender({ url, key }: { url: string; key: string }) {
  let waiting: string[] = [];
  let scheduled = false;

  const flush = async () => {
    scheduled = false;
    const batch = waiting;
    waiting = [];
    try {
      const { status } = await fetch(url, {
        method: "POST",
        headers: { "Content-Type": "application/json", "DD-API-KEY": key },
        body: `[${batch.join(",")}]`,
      });
      if (status >= 500) throw new Error(`The log service answered ${status}`);
    } catch {
      waiting = [...batch, ...waiting].slice(-WAITING_LIMIT);
    }
  };

  return {
    send(entry: LogEntry) {
      waiting = [...waiting, toJson({ date: Date.now(), ...entry })].slice(-WAITING_LIMIT);
      if (scheduled) return;
      scheduled = true;
      setTimeout(flush, SEND_DELAY_MS);
    },
  };
}
