/** Closer to the end than this, in px, the reader counts as being there. */
const AT_END = 24;

interface ScrollPlace {
  offset: number;
  distanceToEnd: number;
}

/**
 * Whether the newest words are to stay in view. Only a reader who moves up leaves them: the end also moves away by
 * itself, when words come or the keyboard opens.
 */
export function followsNewest(following: boolean, before: number, now: ScrollPlace): boolean {
  if (now.distanceToEnd <= AT_END) return true;
  return following && now.offset >= before;
}
