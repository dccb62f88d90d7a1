import { useEffect, useState } from "react";
import { create } from "zustand";

/** Each layer that came up has a number of its own. */
const useFrontLayer = create(() => ({ number: 0, isUp: false }));

/** For a screen that nothing may cover: windows that were open before it step out of sight until it is gone. */
export function FrontLayer() {
  useEffect(() => {
    useFrontLayer.setState(({ number }) => ({ number: number + 1, isUp: true }));
    return () => useFrontLayer.setState({ isUp: false });
  }, []);
  return null;
}

/** For a window: whether it was open before the screen in front. */
export function useIsBehindFrontLayer(): boolean {
  const [openedAt] = useState(() => useFrontLayer.getState().number);
  return useFrontLayer(({ number, isUp }) => isUp && number !== openedAt);
}
