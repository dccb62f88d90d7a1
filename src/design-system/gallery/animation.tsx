/*
 * Plays a small Lottie animation written out as an object, so the example needs no asset file. The
 * document describes one disc whose scale changes over time, and the section plays it in a loop,
 * with its black fill replaced by a colour of the current theme.
 */
import type { AnimationDocument } from "#/src/platform/vector-player";
import { LottieView } from "../lottie-view";
import { useTheme } from "../theme";
import { Section } from "./section";

/**
 * A Lottie property that stays the same: `a: 0` says that it is not animated, and `k` is then the
 * value itself rather than a list of keyframes.
 */
const still = (k: unknown) => ({ a: 0, k });

/** A disc that grows and shrinks again. */
const PULSE: AnimationDocument = {
  v: "5.7.0",
  fr: 60,
  ip: 0,
  op: 90,
  w: 100,
  h: 100,
  assets: [],
  layers: [
    {
      ty: 4,
      nm: "disc",
      ip: 0,
      op: 90,
      st: 0,
      ks: {
        o: still(100),
        r: still(0),
        p: still([50, 50, 0]),
        a: still([0, 0, 0]),
        s: {
          a: 1,
          k: [0, 45, 90].map((t) => ({
            t,
            s: t === 45 ? [100, 100, 100] : [40, 40, 100],
            i: { x: [0.5, 0.5, 0.5], y: [1, 1, 1] },
            o: { x: [0.5, 0.5, 0.5], y: [0, 0, 0] },
          })),
        },
      },
      shapes: [
        {
          ty: "gr",
          nm: "shape",
          it: [
            { ty: "el", p: still([0, 0]), s: still([90, 90]) },
            { ty: "fl", c: still([0, 0, 0, 1]), o: still(100) },
            {
              ty: "tr",
              p: still([0, 0]),
              a: still([0, 0]),
              s: still([100, 100]),
              r: still(0),
              o: still(100),
            },
          ],
        },
      ],
    },
  ],
};

/**
 * The filter finds its layer by name, so the keypath "disc" must equal the layer's `nm`. One round
 * takes 90 frames at 60 a second, 1.5 seconds; the scale goes from 40 to 100 percent at frame 45
 * and back, and the equal ends let the loop run without a jump.
 */
export default function AnimationSection() {
  const { background } = useTheme().tokens.colors;
  return (
    <Section title="Animation">
      <LottieView
        source={PULSE}
        loop
        colorFilters={[{ keypath: "disc", color: background.secondary.strong.enabled }]}
        style={{ width: 80, height: 80 }}
      />
    </Section>
  );
}
