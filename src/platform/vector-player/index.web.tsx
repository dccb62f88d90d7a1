import type { AnimationItem } from "lottie-web";
import { useEffect, useImperativeHandle, useRef } from "react";
import { View } from "react-native";
import { applyColorFilters } from "./color-filters";
import type { VectorPlayerProps } from "./contract";

export type * from "./contract";

/** Loaded with the first animation: the player is larger than most screens. */
const loadPlayer = () => import("lottie-web/build/player/lottie_light");

export function VectorPlayer({
  source,
  autoPlay = false,
  loop = false,
  progress,
  colorFilters,
  resizeMode = "contain",
  onAnimationFinish,
  ref,
  ...props
}: VectorPlayerProps) {
  const container = useRef<View>(null);
  const animation = useRef<AnimationItem>(null);
  const finish = useRef(onAnimationFinish);
  useEffect(() => {
    finish.current = onAnimationFinish;
  });

  const colors = JSON.stringify(colorFilters);
  useEffect(() => {
    let removed = false;
    void loadPlayer().then(({ default: player }) => {
      if (removed || !container.current) return;
      const item = player.loadAnimation({
        container: container.current as unknown as Element,
        renderer: "svg",
        autoplay: autoPlay && progress === undefined,
        loop,
        animationData: applyColorFilters(source, colors ? JSON.parse(colors) : []),
        rendererSettings: {
          preserveAspectRatio: resizeMode === "cover" ? "xMidYMid slice" : "xMidYMid meet",
        },
      });
      if (progress !== undefined) item.goToAndStop(progress * (item.totalFrames - 1), true);
      item.addEventListener("complete", () => finish.current?.(false));
      animation.current = item;
    });
    return () => {
      removed = true;
      animation.current?.destroy();
      animation.current = null;
    };
  }, [source, colors, autoPlay, loop, progress, resizeMode]);

  useImperativeHandle(ref, () => ({
    play: () => animation.current?.play(),
    reset: () => animation.current?.goToAndStop(0, true),
  }));

  return <View ref={container} {...props} />;
}
