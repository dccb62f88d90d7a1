export {
  type ConsentStatement,
  type ConsentStatementItem,
  getConsentStatement,
  IP_CTS_CONSENT_ITEMS,
  IP_RELAY_CONSENT_ITEMS,
} from "./consent-statements";
export { getChangeServiceTargetForm } from "./service-type";
export { ComplianceSheetHeader, useChangeConsentSheetTopPadding } from "./sheet-header";
export { getSignatureValidationError, MAX_SIGNATURE_LENGTH, normalizeSignature } from "./signature";
export { ConsentStatementContent } from "./statement-content";
export { ConsentStatementPanel, ConsentStatementPanelFrame } from "./statement-panel";
