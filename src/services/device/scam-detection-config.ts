import type { Logger } from "#/src/foundation/logger";

interface ScamDetectionConfig {
  env: string;
  isE2E: boolean;
  logger: Logger;
  analytics: { trackBlocked(properties: { reason: string }): void };
  /** Replaces the environment's list, even when it is empty. */
  countryAllowlist?: readonly string[];
}

const PROD_COUNTRY_ALLOWLIST: readonly string[] = ["us", "pr", "il", "ca"];
const NON_PROD_COUNTRY_ALLOWLIST: readonly string[] = [...PROD_COUNTRY_ALLOWLIST, "pl", "pt", "ch"];

let config: ScamDetectionConfig | undefined;

export function configureScamDetection(next: ScamDetectionConfig): void {
  config = next;
}

export function getScamDetectionConfig(): ScamDetectionConfig {
  if (!config) {
    throw new Error("scam-detection not configured — call configureScamDetection() at app startup");
  }
  return config;
}

export const getDefaultCountryAllowlist = (env: string): readonly string[] =>
  env === "production" ? PROD_COUNTRY_ALLOWLIST : NON_PROD_COUNTRY_ALLOWLIST;

/** The countries whose SIMs may use the app, as two letters in lower case. */
export const getCountryAllowlist = (): readonly string[] =>
  config?.countryAllowlist ?? getDefaultCountryAllowlist(config?.env ?? "production");
