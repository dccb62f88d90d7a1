export { RebrandPromotionDebugPreviewHost, showRebrandPromotionDebugPreview } from "./debug-preview";
export { RebrandPromotionHost } from "./rebrand-promotion-host";
