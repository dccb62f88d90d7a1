/** Lines are drawn and put away in blocks of this many. */
export const BLOCK_SIZE = 20;

/** More than a screen of the shortest lines. */
const BLOCKS_AT_END = 4;
/** Lines are drawn up to this many screen heights above and below the reader. */
const MARGIN = 2;

export interface DrawnBlocks {
  /** The oldest block that the reader can scroll to without more being added above. */
  oldest: number;
  /** The heights of the blocks that are too far away to be drawn. */
  putAway: ReadonlyMap<number, number>;
}

const NONE: ReadonlyMap<number, number> = new Map();

export const countBlocks = (lines: number): number => Math.ceil(lines / BLOCK_SIZE);

/** All that is drawn for a reader of the newest words, however long the call. */
export const blocksAtEnd = (lines: number): DrawnBlocks => ({
  oldest: Math.max(0, countBlocks(lines) - BLOCKS_AT_END),
  putAway: NONE,
});

const isSame = (a: ReadonlyMap<number, number>, b: ReadonlyMap<number, number>) =>
  a.size === b.size && [...a.keys()].every((block) => b.has(block));

/**
 * What to draw for a reader further up. A block is put away only once its height is known, so that the other lines
 * don't move; older blocks are added before the reader reaches the top.
 */
export function blocksAround(
  drawn: DrawnBlocks,
  lines: number,
  heights: ReadonlyMap<number, number>,
  reader: { offset: number; height: number },
): DrawnBlocks {
  const oldest = reader.offset < reader.height * MARGIN ? Math.max(0, drawn.oldest - 1) : drawn.oldest;
  const putAway = new Map<number, number>();
  const margin = reader.height * MARGIN;
  let top = 0;
  // The last block still grows.
  for (let block = drawn.oldest; block < countBlocks(lines) - 1; block++) {
    const height = heights.get(block);
    if (height === undefined) break;
    const isNear = top + height > reader.offset - margin && top < reader.offset + reader.height + margin;
    if (!isNear) putAway.set(block, height);
    top += height;
  }
  if (oldest === drawn.oldest && isSame(putAway, drawn.putAway)) return drawn;
  return { oldest, putAway };
}
