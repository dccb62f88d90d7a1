import type { PersistStorage } from "zustand/middleware";
import { createKeptStore } from "#/src/foundation/storage/kept-store";
import { createLazyJSONStorage } from "#/src/foundation/storage/store-storage";
import { readPersistedState } from "#/src/foundation/storage/stored-state";

interface PromotionsState {
  contacts: { callFailedPromotionVisible: boolean };
  dialer: { firstCallPromotionDismissed: boolean };
}

type StoredPromotions = Pick<PromotionsState, "dialer">;

/** Where an earlier version kept whether the dialer's promotion was dismissed. */
const FORMER_KEY = "mavu.store.dialer.first-call-promotion";

const storage = createLazyJSONStorage<StoredPromotions>();

function readFormerPromotions() {
  if (readPersistedState(FORMER_KEY)?.isDismissed !== true) return null;
  return { state: { dialer: { firstCallPromotionDismissed: true } }, version: 0 };
}

const storageWithFormerKey: PersistStorage<StoredPromotions> | undefined = storage && {
  ...storage,
  getItem: (name) => storage.getItem(name) ?? readFormerPromotions(),
};

const initialState: PromotionsState = {
  contacts: { callFailedPromotionVisible: false },
  dialer: { firstCallPromotionDismissed: false },
};

export const usePromotionsStore = createKeptStore("promotions", () => initialState, {
  storage: storageWithFormerKey,
  partialize: ({ dialer }): StoredPromotions => ({ dialer }),
});

const setCallFailedPromotion = (callFailedPromotionVisible: boolean) =>
  usePromotionsStore.setState({ contacts: { callFailedPromotionVisible } });

export const promotionsActions = {
  contacts: {
    showCallFailedPromotion: () => setCallFailedPromotion(true),
    clearCallFailedPromotion: () => setCallFailedPromotion(false),
  },
  dialer: {
    dismissFirstCallPromotion: () =>
      usePromotionsStore.setState({ dialer: { firstCallPromotionDismissed: true } }),
  },
};

/** `promotionMock` is a debug override; before the user's calls are counted nothing is promoted. */
export const shouldShowFirstCallContactsPromotion = ({
  promotionMock,
  successfulCallsCount,
}: {
  promotionMock?: unknown;
  successfulCallsCount?: number;
}): boolean => promotionMock === "First Call" || successfulCallsCount === 0;
