// Stub: replaced by its owner.
export const RebrandPromotionHost = () => null;
export const RebrandPromotionDebugPreviewHost = () => null;
