import { create } from "zustand";
import { RebrandPromotionModal } from "./rebrand-promotion-modal";

const usePreviewStore = create(() => ({ isShown: false }));

export const showRebrandPromotionDebugPreview = (): void => usePreviewStore.setState({ isShown: true });
const hideRebrandPromotionDebugPreview = (): void => usePreviewStore.setState({ isShown: false });

/** The same dialog for a developer, as often as wanted; it leaves no trace. */
export const RebrandPromotionDebugPreviewHost = () => (
  <RebrandPromotionModal
    visible={usePreviewStore((state) => state.isShown)}
    onPrimaryPress={hideRebrandPromotionDebugPreview}
    onLearnMorePress={hideRebrandPromotionDebugPreview}
  />
);
