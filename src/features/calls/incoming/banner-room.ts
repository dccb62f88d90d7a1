import { useEffect } from "react";
import { create } from "zustand";

const useRoom = create(() => ({ hasRoom: false }));

/** For the screen of a running call: whoever calls meanwhile is shown in it, not over it. */
export function useOffersBannerRoom(hasRoom: boolean): void {
  useEffect(() => {
    if (!hasRoom) return;
    useRoom.setState({ hasRoom });
    return () => useRoom.setState({ hasRoom: false });
  }, [hasRoom]);
}

export const useHasBannerRoom = (): boolean => useRoom((room) => room.hasRoom);
