import { useEffect } from "react";
import { create } from "zustand";
import { type IncomingCall, useRingerStore } from "#/src/platform/rtc/ringer";
import { useInsets } from "#/src/platform/window";

const useRoom = create(() => ({ hasRoom: false, bannerHeight: 0 }));

/** For the screen of a running call: whoever calls meanwhile is shown in it, not over it. */
export function useOffersBannerRoom(hasRoom: boolean): void {
  useEffect(() => {
    if (!hasRoom) return;
    useRoom.setState({ hasRoom });
    return () => useRoom.setState({ hasRoom: false });
  }, [hasRoom]);
}

export const useHasBannerRoom = (): boolean => useRoom((room) => room.hasRoom);

/** Whoever calls while the user talks to another. */
export function useSecondCaller(): IncomingCall | undefined {
  const hasRoom = useHasBannerRoom();
  return useRingerStore(({ ringing }) => (hasRoom ? ringing[0] : undefined));
}

export const setBannerHeight = (bannerHeight: number): void => useRoom.setState({ bannerHeight });

/** How far the second caller reaches down from what the phone keeps free at the window's top. */
export function useBannerHeight(): number {
  const hasBanner = useSecondCaller() !== undefined;
  const { top } = useInsets();
  return useRoom(({ bannerHeight }) => (hasBanner ? Math.max(0, bannerHeight - top) : 0));
}
