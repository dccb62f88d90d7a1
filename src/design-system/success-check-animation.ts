import type { AnimationDocument } from "#/src/platform/vector-player";

type Value = number | number[];
type Keyframe = [frame: number, value: Value];

const LAST_FRAME = 130;
const CENTER = [256, 256, 0];
const DISC_SIZE = [236, 236];
const NEAR_WHITE = [0.98, 0.99, 0.98, 1];

const still = (k: Value) => ({ a: 0, k });
const list = (value: Value) => [value].flat();
/** Each stretch starts and ends gently. */
const moving = (...keyframes: Keyframe[]) => ({
  a: 1,
  k: keyframes.map(([t, value]) => ({ t, s: list(value), i: { x: [0.4], y: [1] }, o: { x: [0.3], y: [0] } })),
});

type Property = ReturnType<typeof still> | ReturnType<typeof moving>;

const inPlace = { a: still([0, 0]), p: still([0, 0]), s: still([100, 100]), r: still(0), o: still(100) };
const group = (...items: object[]) => ({ ty: "gr", nm: "Group", it: [...items, { ty: "tr", ...inPlace }] });
const disc = { ty: "el", p: still([0, 0]), s: still(DISC_SIZE) };
const fill = (color: number[]) => ({ ty: "fl", c: still(color), o: still(100), r: 1 });
const stroke = (width: number) => ({
  ty: "st",
  c: still(NEAR_WHITE),
  o: still(100),
  w: still(width),
  lc: 2,
  lj: 2,
});

interface Movement {
  scale?: Property;
  opacity?: Property;
}

const layer = (ind: number, nm: string, shapes: object[] | null, { scale, opacity }: Movement = {}) => ({
  ind,
  nm,
  ty: shapes ? 4 : 3,
  ...(shapes && { shapes }),
  ks: {
    a: still([0, 0, 0]),
    p: still(CENTER),
    r: still(0),
    s: scale ?? still([100, 100, 100]),
    o: opacity ?? still(100),
  },
  ip: 0,
  op: LAST_FRAME,
  st: 0,
  sr: 1,
  bm: 0,
});

const at = (percent: number) => [percent, percent, 100];
/** New ones each time: players change the document that they are given. */
const sharpCorners = () => [0, 1, 2].map(() => [0, 0]);
const tick = {
  c: false,
  v: [
    [-72, 6],
    [-22, 54],
    [74, -46],
  ],
  i: sharpCorners(),
  o: sharpCorners(),
};

/** A disc grows out of a ring that fades away, and a tick is drawn on it. Screens colour it by its layers' names. */
export const successCheckAnimation: AnimationDocument = {
  v: "4.8.0",
  nm: "Success check",
  fr: 60,
  ip: 0,
  op: LAST_FRAME,
  w: 512,
  h: 512,
  ddd: 0,
  assets: [],
  layers: [
    layer(1, "check", [
      group({ ty: "sh", ks: { a: 0, k: tick } }, stroke(30)),
      { ty: "tm", s: still(0), e: moving([60, 0], [85, 100]), o: still(0), m: 1 },
    ]),
    layer(2, "Shape Layer 2", [group(disc, fill([0.33, 0.69, 0.4, 1]))], {
      scale: moving([20, at(0)], [60, at(150)]),
    }),
    layer(3, "Shape Layer 1", [group(disc, stroke(2), fill([0.83, 0.93, 0.85, 1]))], {
      scale: moving([10, at(0)], [50, at(150)], [76, at(150)], [123, at(210)]),
      opacity: moving([76, 100], [119, 0]),
    }),
    layer(4, "Null 1", null),
  ],
};
