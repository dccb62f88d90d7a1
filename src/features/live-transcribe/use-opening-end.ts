import { useNavigation } from "expo-router";
import { useEffect, useEffectEvent } from "react";

/** For browsers, whose stack has no "transitionEnd". A phone's screens have come to rest by then, too. */
const LATEST_MS = 600;

interface TransitionEvents {
  addListener(
    event: "transitionEnd",
    listener: (event: { data?: { closing?: boolean } }) => void,
  ): () => void;
}

/** Once the screen has come up. */
export function useOpeningEnd(onEnd: () => void): void {
  const navigation = useNavigation() as unknown as TransitionEvents;
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    let hasEnded = false;
    const finish = () => {
      if (hasEnded) return;
      hasEnded = true;
      end();
    };
    const timer = setTimeout(finish, LATEST_MS);
    const unsubscribe = navigation.addListener("transitionEnd", ({ data }) => {
      if (!data?.closing) finish();
    });
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  }, [navigation]);
}
