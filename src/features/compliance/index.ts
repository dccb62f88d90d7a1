export { type ConsentStatement, getConsentStatement } from "./consent-statements";
export { getChangeServiceTargetForm } from "./service-type";
export { ComplianceSheetHeader, useChangeConsentSheetTopPadding } from "./sheet-header";
export { getSignatureValidationError, normalizeSignature } from "./signature";
export { SignatureLabel } from "./signature-label";
export { ConsentStatementContent } from "./statement-content";
export { ConsentStatementPanelFrame } from "./statement-panel";
