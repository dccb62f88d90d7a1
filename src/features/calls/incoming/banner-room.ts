import { useEffect } from "react";
import { create } from "zustand";
import { type IncomingCall, useRingerStore } from "#/src/platform/rtc/ringer";
import { useInsets } from "#/src/platform/window";

const useRoom = create(() => ({ hasRoom: false, bannerHeight: 0 }));

/** For the screen of a running call: while it has room, a second caller is shown in a banner there, not in a window. */
export function useOffersBannerRoom(hasRoom: boolean): void {
  useEffect(() => {
    if (!hasRoom) return;
    useRoom.setState({ hasRoom });
    return () => useRoom.setState({ hasRoom: false });
  }, [hasRoom]);
}

export const useHasBannerRoom = (): boolean => useRoom((room) => room.hasRoom);

/** The second caller, while the screen of the running call has room for them. */
export function useSecondCaller(): IncomingCall | undefined {
  const hasRoom = useHasBannerRoom();
  return useRingerStore(({ ringing }) => (hasRoom ? ringing[0] : undefined));
}

export const setBannerHeight = (bannerHeight: number): void => useRoom.setState({ bannerHeight });

/** The height of the second caller's banner without the phone's top inset, or 0. */
export function useBannerHeight(): number {
  const hasBanner = useSecondCaller() !== undefined;
  const { top } = useInsets();
  return useRoom(({ bannerHeight }) => (hasBanner ? Math.max(0, bannerHeight - top) : 0));
}
