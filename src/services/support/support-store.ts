import { createKeptStore } from "#/src/foundation/storage/kept-store";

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

export const useSupportStore = createKeptStore<SupportState, Pick<SupportState, "unreadCount">>(
  "support",
  (set) => ({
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
  { partialize: ({ unreadCount }) => ({ unreadCount }) },
);

export const getSupportState = useSupportStore.getState;
export const subscribeSupportStore = useSupportStore.subscribe;
export const supportActions = getSupportState().actions;
