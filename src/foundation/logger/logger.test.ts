/*
 * Checks createLogger with transports that collect records in an array. The parent's context
 * changes between the calls of a child, which shows that each record carries the context of its
 * own moment.
 */
import { expect, it } from "vitest";
import type { LogRecord } from "#/src/platform/remote-log";
import { createLogger } from "./core";

function recording(minimum?: "warn") {
  const records: LogRecord[] = [];
  return { records, minimum, write: (record: LogRecord) => void records.push(record) };
}

it("writes each record from the minimum on, with the context as it stands", () => {
  const all = recording();
  const severe = recording("warn");
  // Comes first in the list, so the test also proves that a throwing transport doesn't keep a
  // record from the later ones.
  const broken = {
    write: () => {
      throw new Error("offline");
    },
  };
  const app = createLogger({
    context: { app: "mavu" },
    minimum: "info",
    transports: [broken, all, severe],
  });
  const calls = app.child({ tag: "calls" });

  app.setContext({ screen: "recents", "user.id": "7" });
  calls.debug("unheard");
  calls.info("ringing", { id: 1 });
  app.setContext({ screen: "dialer" });
  app.clearContext(["user.id", "never-set"]);
  // The details beat the parent's "dialer" for this one record; the next one from the parent has
  // "dialer" again.
  calls.warn("dropped", { screen: "call" });
  app.error("failed");

  expect(all.records).toMatchObject([
    {
      severity: "info",
      message: "ringing",
      context: { app: "mavu", tag: "calls", screen: "recents", "user.id": "7", id: 1 },
    },
    { severity: "warn", message: "dropped", context: { app: "mavu", tag: "calls", screen: "call" } },
    { severity: "error", message: "failed", context: { app: "mavu", screen: "dialer" } },
  ]);
  // toMatchObject ignores extra keys, so the absence of a cleared key needs its own check.
  expect(all.records[1]?.context).not.toHaveProperty("user.id");
  expect(severe.records.map(({ message }) => message)).toEqual(["dropped", "failed"]);
});
