import type { RecentsRow } from "./list-view/contract";

const NAMES = [
  "Ada Moreno",
  "Ben Walsh",
  "Clara Osei",
  "David Lindgren",
  "Emma Castillo",
  "Felix Brandt",
  "Gina Park",
  "Harold Finch",
  "Isla Morgan",
  "Jonas Keller",
  "Kira Novak",
  "Luis Ortega",
  "Mina Sato",
  "Noah Bennett",
  "Olga Ivanova",
  "Paul Adeyemi",
  "Quinn Harper",
  "Rita Gomes",
  "Sven Dahl",
];

const HOUR_MS = 3_600_000;

function createMockRow(index: number): RecentsRow {
  const id = `mock-${index}`;
  return {
    id,
    callSids: [id],
    phoneNumber: `+1555010${String(index).padStart(4, "0")}`,
    direction: index % 3 === 0 ? "outgoing" : "incoming",
    missedCall: index % 5 === 0,
    spam: false,
    startTime: new Date(Date.now() - index * HOUR_MS).toISOString(),
    count: 1,
    preferFallbackSubtitle: false,
    displayName: NAMES[index % NAMES.length],
  };
}

/** Shortens the call history, or fills it with made-up calls, to the length set in the debug sheet. */
export function applyDebugMockCount(rows: RecentsRow[], mockCount: unknown): RecentsRow[] {
  if (typeof mockCount !== "number") return rows;
  const kept = rows.slice(0, mockCount);
  return [...kept, ...Array.from({ length: mockCount - kept.length }, (_, index) => createMockRow(index))];
}
