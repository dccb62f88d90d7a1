import { create } from "zustand";
import { persist } from "zustand/middleware";
import { withDevtools } from "#/src/foundation/debug";
import { createLazyJSONStorage, mergeStored } from "#/src/foundation/storage/store-storage";

interface SupportState {
  /** Replies that came while no support page was showing. */
  unreadCount: number;
  /** Screens that show the support page: one may lie above another. */
  screenOpenCount: number;
  isScreenOpen: boolean;
  /** The conversation that a tapped push is about to open, and since when (epoch milliseconds). */
  recentDeepLinkConversationId: string | undefined;
  recentDeepLinkAt: number;
  actions: {
    bumpUnread(): void;
    clearUnread(): void;
    enterScreen(): void;
    leaveScreen(): void;
    markDeepLinkedConversation(id: string): void;
  };
}

const NO_DEEP_LINK = { recentDeepLinkConversationId: undefined, recentDeepLinkAt: 0 } as const;

export const useSupportStore = create<SupportState>()(
  persist(
    withDevtools(
      (set): SupportState => ({
        unreadCount: 0,
        screenOpenCount: 0,
        isScreenOpen: false,
        ...NO_DEEP_LINK,
        actions: {
          bumpUnread: () => set(({ unreadCount }) => ({ unreadCount: unreadCount + 1 })),
          clearUnread: () => set({ unreadCount: 0 }),
          enterScreen: () =>
            set(({ screenOpenCount }) => ({
              screenOpenCount: screenOpenCount + 1,
              isScreenOpen: true,
              ...NO_DEEP_LINK,
            })),
          leaveScreen: () =>
            set((state) => {
              const screenOpenCount = Math.max(0, state.screenOpenCount - 1);
              return { screenOpenCount, isScreenOpen: screenOpenCount > 0 };
            }),
          markDeepLinkedConversation: (id) =>
            set({ recentDeepLinkConversationId: id, recentDeepLinkAt: Date.now() }),
        },
      }),
      { name: "SupportStore" },
    ),
    {
      name: "mavu.store.support",
      storage: createLazyJSONStorage<Pick<SupportState, "unreadCount">>(),
      partialize: ({ unreadCount }) => ({ unreadCount }),
      merge: mergeStored,
    },
  ),
);

export const getSupportState = useSupportStore.getState;
export const subscribeSupportStore = useSupportStore.subscribe;
export const supportActions = getSupportState().actions;
