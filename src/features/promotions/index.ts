// The announcement of the new name is still to come.
export const RebrandPromotionHost = () => null;
export const RebrandPromotionDebugPreviewHost = () => null;
