import { useNavigation } from "expo-router";
import { useEffect, useState } from "react";

/** By then a screen has come to rest. Not every stack tells of a transition to its first screen. */
const LATEST_MS = 600;

/** Whether the screen has come to rest after it was opened. What needs the screen's place, such as a focus, waits for it. */
export function useScreenArrived(): boolean {
  const navigation = useNavigation();
  const [hasArrived, setHasArrived] = useState(false);
  useEffect(() => {
    // The router's own type knows the events of no particular navigator.
    const stack = navigation as unknown as {
      addListener(name: string, listener: (event: { data?: { closing?: boolean } }) => void): () => void;
    };
    const arrive = () => setHasArrived(true);
    const timer = setTimeout(arrive, LATEST_MS);
    const unsubscribe = stack.addListener("transitionEnd", ({ data }) => {
      if (!data?.closing) arrive();
    });
    return () => {
      clearTimeout(timer);
      unsubscribe();
    };
  }, [navigation]);
  return hasArrived;
}
