import { DebugOverlay, DebugSheet } from "#/src/features/debug";
import { RebrandPromotionDebugPreviewHost } from "#/src/features/promotions";

export default function DebugHosts() {
  return (
    <>
      <DebugOverlay />
      <DebugSheet />
      <RebrandPromotionDebugPreviewHost />
    </>
  );
}
