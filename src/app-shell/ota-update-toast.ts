import { t } from "@lingui/core/macro";
import { useEffect, useRef, useState } from "react";
import { type ToastId, toast } from "#/src/design-system/toast";
import { appState } from "#/src/platform/app-state";
import { updates, useUpdates } from "#/src/platform/updates";

async function restart(): Promise<void> {
  try {
    await updates.reload();
  } catch (error) {
    toast.error(t`Restart failed`, { description: error instanceof Error ? error.message : String(error) });
  }
}

/** Checks for updates, downloads them at once and offers the restart that applies them. */
export function useOtaUpdateToast({ enabled = true }: { enabled?: boolean } = {}): void {
  const { isUpdateAvailable, isDownloading, isUpdatePending, ...service } = useUpdates();
  const { availableUpdate, downloadedUpdate, checkError, downloadError } = service;
  const active = enabled && updates.isEnabled;
  const alreadyDownloaded =
    availableUpdate !== undefined &&
    availableUpdate.type === downloadedUpdate?.type &&
    availableUpdate.updateId === downloadedUpdate?.updateId;
  const failure = (checkError ?? downloadError)?.message;
  /** How often the user has come back to the app. */
  const [returns, setReturns] = useState(0);
  const lastAttempt = useRef("");
  const loadingToast = useRef<ToastId>(undefined);

  useEffect(() => {
    if (!active) return;
    // Failures come back as the service's state.
    const check = () => void updates.check().catch(() => {});
    check();
    const subscription = appState.onChange((state) => {
      if (state !== "active") return;
      setReturns((count) => count + 1);
      check();
    });
    return () => subscription.remove();
  }, [active]);

  const attempt = `${returns} ${availableUpdate?.updateId}`;
  useEffect(() => {
    if (!active || !isUpdateAvailable || isDownloading || alreadyDownloaded) return;
    // A download that failed waits for the next return to the app, instead of failing again and again.
    if (lastAttempt.current === attempt) return;
    lastAttempt.current = attempt;
    updates.download().catch(() => {});
  }, [active, isUpdateAvailable, isDownloading, alreadyDownloaded, attempt]);

  useEffect(() => {
    if (failure !== undefined) toast.error(t`Update failed`, { description: failure });
  }, [failure]);

  useEffect(() => {
    if (!isDownloading) return;
    const id = toast.loading(t`Downloading update...`);
    loadingToast.current = id;
    return () => toast.dismiss(id);
  }, [isDownloading]);

  const pendingId = downloadedUpdate?.updateId;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another update is announced anew
  useEffect(() => {
    if (!isUpdatePending) return;
    if (loadingToast.current !== undefined) toast.dismiss(loadingToast.current);
    loadingToast.current = undefined;
    const id = toast.success(t`Update ready`, {
      description: t`Restart to apply the latest changes`,
      duration: Number.POSITIVE_INFINITY,
      dismissible: false,
      action: {
        label: t`Restart`,
        onClick: () => {
          toast.dismiss(id);
          void restart();
        },
      },
    });
    return () => toast.dismiss(id);
  }, [isUpdatePending, pendingId]);
}
