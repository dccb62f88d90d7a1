import { t } from "@lingui/core/macro";
import type { RefObject } from "react";
import { withTimeout } from "#/packages/core/with-timeout";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { type SupportedLocales, speechRecogniser } from "#/src/platform/speech-recogniser";

/** How one recognition session runs. */
export interface RecognitionSetup {
  /** The system's default service without it. */
  servicePackage?: string;
  /** With the language's offline model; else over the network. */
  onDevice: boolean;
}

type DownloadOutcome = "success" | "failure" | "stale";

interface Generations {
  startGeneration?: number;
  setupGeneration?: number;
}

/** What the setup shares with the engine it belongs to. */
export interface SharedState {
  startGeneration: number;
  /** This start has given the offline model up. */
  onlineFallbackActive: boolean;
  isMountedRef: RefObject<boolean>;
}

const ONLINE_SETUP: RecognitionSetup = { onDevice: false };
export const OFFLINE_MODEL_TOAST = "lt-offline-model-download";

const LOCALES_LIMIT_MS = 1000;
const DOWNLOAD_LIMIT_MS = 120_000;
const FALLBACK_TOAST_MS = 6000;

const logger = getLogger("live-transcribe");

/** Finds out how a language can be recognised, and has its offline model downloaded where that is missing. */
export function createRecognitionSetup(shared: SharedState) {
  let androidSetupGeneration = 0;
  let resolvedSetup: { locale: string; setup: RecognitionSetup } | undefined;
  let pendingSetup: { locale: string; task: Promise<RecognitionSetup> } | undefined;
  const failedOfflineLocales = new Set<string>();

  const isCurrent = ({ startGeneration, setupGeneration }: Generations) =>
    (startGeneration === undefined || startGeneration === shared.startGeneration) &&
    (setupGeneration === undefined || setupGeneration === androidSetupGeneration);

  function showOfflineModelFallbackToast() {
    if (!shared.isMountedRef.current) return;
    toast.error(t`Offline model unavailable. Using online recognition.`, {
      id: OFFLINE_MODEL_TOAST,
      duration: FALLBACK_TOAST_MS,
    });
  }

  async function downloadOfflineModel(
    locale: string,
    generations: Generations = {},
  ): Promise<DownloadOutcome> {
    if (!isCurrent(generations)) return "stale";
    if (shared.isMountedRef.current)
      toast.loading(t`Downloading offline model...`, { id: OFFLINE_MODEL_TOAST });
    const settle = (outcome: DownloadOutcome) => {
      toast.dismiss(OFFLINE_MODEL_TOAST);
      return outcome;
    };
    const fail = () => {
      failedOfflineLocales.add(locale);
      showOfflineModelFallbackToast();
      return "failure" as const;
    };
    try {
      const { status } = await withTimeout(
        speechRecogniser.downloadOfflineModel({ locale }),
        DOWNLOAD_LIMIT_MS,
        "Timed out downloading offline model",
      );
      if (!isCurrent(generations)) return settle("stale");
      if (status === "success") return settle("success");
      if (status !== "cancelled") return fail();
      failedOfflineLocales.add(locale);
      return settle("failure");
    } catch (error) {
      logger.warn("failed to download offline speech model", { locale, error });
      return isCurrent(generations) ? fail() : settle("stale");
    }
  }

  async function getSupportedLocalesFirstSequentially(
    services: readonly (string | undefined)[],
    locale: string,
  ): Promise<SupportedLocales & { servicePackage?: string }> {
    let failure: unknown;
    let hasAnswer = false;
    for (const servicePackage of services) {
      try {
        const supported = await withTimeout(
          speechRecogniser.getSupportedLocales({ servicePackage }),
          LOCALES_LIMIT_MS,
          "Timed out getting supported locales",
        );
        hasAnswer = true;
        if (supported.locales.includes(locale)) return { ...supported, servicePackage };
      } catch (error) {
        failure = error;
        logger.debug("failed to get supported locales", { packageName: servicePackage, error });
      }
    }
    if (!hasAnswer) throw failure;
    return { locales: [], installedLocales: [] };
  }

  async function resolveAndroidRecognitionSetup(
    locale: string,
    setupGeneration: number,
  ): Promise<RecognitionSetup> {
    if (!speechRecogniser.supportsOnDeviceRecognition()) return ONLINE_SETUP;
    if (failedOfflineLocales.has(locale) || shared.onlineFallbackActive) return ONLINE_SETUP;
    const services = speechRecogniser.getRecognitionServices();
    const found = await getSupportedLocalesFirstSequentially(
      services.length > 0 ? services : [undefined],
      locale,
    ).catch((error: unknown) => {
      logger.warn("failed to resolve supported speech locales", { locale, error });
    });
    if (!found) return ONLINE_SETUP;
    const { servicePackage, installedLocales } = found;
    const isInstalled =
      installedLocales.includes(locale) ||
      (await downloadOfflineModel(locale, { setupGeneration })) === "success";
    return isInstalled ? { servicePackage, onDevice: true } : ONLINE_SETUP;
  }

  /** Never fails: what can't be had offline is recognised online. */
  async function ensureAndroidRecognitionSetup(locale: string): Promise<RecognitionSetup> {
    if (resolvedSetup?.locale === locale && resolvedSetup.setup.onDevice) return resolvedSetup.setup;
    if (pendingSetup?.locale === locale) return pendingSetup.task;
    const setupGeneration = androidSetupGeneration;
    const keep = (setup: RecognitionSetup) => {
      if (isCurrent({ setupGeneration })) resolvedSetup = { locale, setup };
      return setup;
    };
    const task = resolveAndroidRecognitionSetup(locale, setupGeneration).then(keep, (error: unknown) => {
      logger.warn("failed to prepare Android speech recognition", { locale, error });
      return keep(ONLINE_SETUP);
    });
    const entry = { locale, task };
    pendingSetup = entry;
    const setup = await task;
    if (pendingSetup === entry) pendingSetup = undefined;
    return setup;
  }

  return {
    ensureAndroidRecognitionSetup,
    downloadOfflineModel,
    showOfflineModelFallbackToast,
    hasFailedOffline: (locale: string) => failedOfflineLocales.has(locale),
    settleOnline(locale: string) {
      resolvedSetup = { locale, setup: ONLINE_SETUP };
      return ONLINE_SETUP;
    },
    /** The model was missing, and is there now. */
    settleOnDevice(locale: string) {
      const setup = { ...resolvedSetup?.setup, onDevice: true };
      resolvedSetup = { locale, setup };
      return setup;
    },
    changeLocale(locale: string) {
      androidSetupGeneration += 1;
      resolvedSetup = { locale, setup: ONLINE_SETUP };
      pendingSetup = undefined;
    },
  };
}
