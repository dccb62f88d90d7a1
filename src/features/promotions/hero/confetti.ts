import type { AnimationDocument } from "#/src/platform/vector-player";

const SIDE = 560;
const FRAMES = 72;
const PIECES = 44;
const COLOURS = [
  [0.12, 0.36, 1],
  [1, 0.55, 0.16],
  [0.17, 0.71, 0.64],
  [1, 0.78, 0.24],
  [0.93, 0.36, 0.5],
];

const fixed = (value: unknown) => ({ a: 0, k: value });
const EASE = { i: { x: 0.4, y: 1 }, o: { x: 0.1, y: 0.5 } };
const FALL = { i: { x: 0.8, y: 0.9 }, o: { x: 0.4, y: 0 } };

/** The same scatter every time: the golden angle leaves no two pieces side by side. */
function piece(index: number): object {
  const angle = index * 2.39996;
  const reach = 90 + ((index * 53) % 130);
  const x = SIDE / 2 + Math.cos(angle) * reach;
  const y = SIDE / 2 + Math.sin(angle) * reach * 0.8 - 40;
  const isDisc = index % 3 === 0;
  const size = isDisc ? [9, 9] : [7, 13];
  return {
    ind: index + 1,
    ty: 4,
    nm: `piece ${index + 1}`,
    ip: 0,
    op: FRAMES,
    st: 0,
    ks: {
      o: {
        a: 1,
        k: [
          { t: 0, s: [100], ...FALL },
          { t: FRAMES * 0.7, s: [100], ...FALL },
          { t: FRAMES, s: [0] },
        ],
      },
      r: {
        a: 1,
        k: [
          { t: 0, s: [index * 40], ...EASE },
          { t: FRAMES, s: [index * 40 + 400] },
        ],
      },
      p: {
        a: 1,
        k: [
          { t: 0, s: [SIDE / 2, SIDE / 2, 0], ...EASE },
          { t: FRAMES * 0.45, s: [x, y, 0], ...FALL },
          { t: FRAMES, s: [x + Math.cos(angle) * 20, y + 130, 0] },
        ],
      },
      a: fixed([0, 0, 0]),
      s: fixed([100, 100, 100]),
    },
    shapes: [
      {
        ty: "gr",
        it: [
          { ty: "rc", s: fixed(size), p: fixed([0, 0]), r: fixed(isDisc ? 5 : 2) },
          { ty: "fl", c: fixed([...(COLOURS[index % COLOURS.length] ?? []), 1]), o: fixed(100), r: 1 },
          { ty: "tr", p: fixed([0, 0]), a: fixed([0, 0]), s: fixed([100, 100]), r: fixed(0), o: fixed(100) },
        ],
      },
    ],
  };
}

export const confetti: AnimationDocument = {
  v: "5.7.0",
  fr: 60,
  ip: 0,
  op: FRAMES,
  w: SIDE,
  h: SIDE,
  nm: "confetti",
  ddd: 0,
  assets: [],
  layers: Array.from({ length: PIECES }, (_, index) => piece(index)),
};
