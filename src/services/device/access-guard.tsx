// Stub: replaced by its owner.
import type { Logger } from "#/src/app-shell/logger";

export type BlockReason = "none" | "suspended" | "country" | "no-sim" | "emulator";

export interface ScamDetectionConfig {
  env: string;
  isE2E: boolean;
  logger: Logger;
  analytics: { trackBlocked(props: { reason: BlockReason }): void };
  countryAllowlist?: readonly string[];
}

/**
 * Shared by the whole module and undefined until configureScamDetection runs; a later call
 * replaces the object entirely.
 */
let config: ScamDetectionConfig | undefined;

export function configureScamDetection(given: ScamDetectionConfig): void {
  config = given;
}

/**
 * Throws rather than returning undefined, so callers need no null check but must run after the
 * configuration is set.
 */
export function getScamDetectionConfig(): ScamDetectionConfig {
  if (!config)
    throw new Error("scam-detection not configured — call configureScamDetection() at app startup");
  return config;
}

export const useScamDetection = (_options: { carrierRulesEnabled: boolean }): BlockReason => "none";
export function usePreAuthQueries(): void {}
export async function refetchCurrentDeviceBlocked(): Promise<void> {}

export interface BlockedViewProps {
  /**
   * Leaving out "none" makes the compiler reject a blocked view for somebody who isn't blocked.
   */
  reason: Exclude<BlockReason, "none">;
  suspensionReason?: string;
  retrying: boolean;
  signingOut: boolean;
  onRetry: () => void;
  onLogOut: () => void;
}

export const BlockedView = (_props: BlockedViewProps) => null;
