import type { RecentsFilter, RecentsRow } from "./contract";

export const RECENTS_FILTERS: Record<RecentsFilter, (row: RecentsRow) => boolean> = {
  all: () => true,
  missed: ({ missedCall }) => missedCall,
  spam: ({ spam }) => spam,
};
