import { DebugOverlay, DebugSheet, TranscriptSeedingControl } from "#/src/features/debug";
import { RebrandPromotionDebugPreviewHost } from "#/src/features/promotions";
import { AppControls } from "./app-controls";

export default function DebugHosts() {
  return (
    <>
      <DebugOverlay />
      <DebugSheet />
      <RebrandPromotionDebugPreviewHost />
      <AppControls />
      <TranscriptSeedingControl />
    </>
  );
}
