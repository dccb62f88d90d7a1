import { useNavigation } from "expo-router";
import { useEffect, useState } from "react";

/** Whether the screen has come to rest after it was opened. What needs the screen's place, such as a focus, waits for it. */
export function useScreenArrived(): boolean {
  const navigation = useNavigation();
  const [hasArrived, setHasArrived] = useState(false);
  useEffect(() => {
    // The router's own type knows the events of no particular navigator.
    const stack = navigation as unknown as {
      addListener(name: string, listener: (event: { data?: { closing?: boolean } }) => void): () => void;
    };
    return stack.addListener("transitionEnd", ({ data }) => {
      if (!data?.closing) setHasArrived(true);
    });
  }, [navigation]);
  return hasArrived;
}
