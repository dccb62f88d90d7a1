// Nothing reads the counters yet; they are kept, and forgotten at a sign-out, all the same.
import "./store-review-store";

export { RebrandPromotionDebugPreviewHost, showRebrandPromotionDebugPreview } from "./debug-preview";
export { RebrandPromotionHost } from "./rebrand-promotion-host";
