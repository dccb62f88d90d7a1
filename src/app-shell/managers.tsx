import { useEffect } from "react";
import { useUnsignedRequiredConsentForService } from "#/src/api/queries/compliance";
import { APP_ENV } from "#/src/foundation/environment";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { useSession } from "#/src/services/auth/auth-client";
import { useLinkHandler } from "#/src/services/deep-links/dispatch";
import { permissionsActions } from "#/src/services/permissions";
import { useOtaUpdateToast } from "./ota-update-toast";
import { useQuickActions } from "./quick-actions";

const complianceLogger = getLogger("compliance");

export function DeepLinkHandler() {
  useLinkHandler();
  return null;
}

export function QuickActionsHandler() {
  useQuickActions();
  return null;
}

export function OtaUpdateListener() {
  useOtaUpdateToast({ enabled: APP_ENV !== "preview" && APP_ENV !== "production" });
  return null;
}

/** Reads every permission again after the user may have changed it in the system settings. */
export function PermissionsManager() {
  useEffect(() => {
    const check = () => void permissionsActions.checkAll().catch(() => {});
    check();
    const subscription = appState.onChange((state) => {
      if (state === "active") check();
    });
    return () => subscription.remove();
  }, []);
  return null;
}

/** Logs that a consent is still to be signed. The user is asked for it before a call, not here. */
export function ComplianceManager() {
  const { isAuthenticated } = useSession();
  const { data: form, isLoading } = useUnsignedRequiredConsentForService({ enabled: isAuthenticated });
  useEffect(() => {
    if (isAuthenticated && !isLoading && form) complianceLogger.info("consent required", { form });
  }, [isAuthenticated, isLoading, form]);
  return null;
}
