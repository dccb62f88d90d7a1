import { I18nProvider, type TransRenderProps } from "@lingui/react";
import { QueryClientProvider } from "@tanstack/react-query";
import { lazy, type ReactNode, Suspense } from "react";
import { Text as PlatformText } from "react-native";
import { KeyboardProvider } from "react-native-keyboard-controller";
import { analytics } from "#/src/analytics/analytics";
import { AnalyticsProvider } from "#/src/analytics/provider";
import { appClient } from "#/src/api/app-client";
import { MissingDataNotice } from "#/src/api/missing-data-notice";
import { MavuClientProvider, queryClient } from "#/src/api/query-client";
import { UnsentChangesNotice } from "#/src/api/unsent-changes-notice";
import { DatabaseProvider } from "#/src/db/provider";
import { MavuAlertProvider } from "#/src/design-system/alert";
import { OverlayWindowLayer } from "#/src/design-system/overlay-window";
import { FloatingPopoverProvider } from "#/src/design-system/popover";
import { FontScaleProvider } from "#/src/design-system/text";
import { DeletedAccountHandler } from "#/src/features/account";
import { CallLifecycleManager } from "#/src/features/calls";
import { isDebuggerEnabled } from "#/src/foundation/debug";
import { i18n } from "#/src/foundation/texts";
import { PermissionPromptHost } from "#/src/platform/permissions/prompt-host";
import { AuthProvider, authClient } from "#/src/services/auth/auth-client";
import { LegacyAuthMigrationBootstrap } from "#/src/services/auth/legacy-migration";
import { ResumeInterruptedSignOut } from "#/src/services/auth/resume-sign-out";
import { AuthRoutingProvider } from "#/src/services/auth/routing";
import { DeviceManager } from "#/src/services/device/device-manager";
import { MavuHeartbeatProvider } from "#/src/services/heartbeat/provider";
import { NotificationManager } from "#/src/services/notifications/manager";
import { useA11y } from "./accessibility";
import { AppThemeProvider } from "./app-theme-provider";
import { AppToaster } from "./app-toaster";
import {
  ComplianceManager,
  DeepLinkHandler,
  OtaUpdateListener,
  PermissionsManager,
  QuickActionsHandler,
} from "./managers";
import { useFocusManagerWiring, useOnlineManagerWiring } from "./query-wiring";
import { ScreenTracker } from "./screen-tracker";
import { UserIdentitySync } from "./user-identity/user-identity-sync";

const OverlayHosts = lazy(() => import("./overlay-hosts"));
/** The environment is spelled out here: only so does the bundler leave the developer's tools out of production. */
const DebugHosts =
  process.env.EXPO_PUBLIC_APP_ENV === "production" ? () => null : lazy(() => import("./debug-hosts"));

const TransDefaultComponent = ({ children }: TransRenderProps) => <PlatformText>{children}</PlatformText>;

/** Work that goes on for as long as the app runs; nothing here draws. */
const Managers = () => (
  <>
    <UserIdentitySync />
    <NotificationManager />
    <ResumeInterruptedSignOut />
    <LegacyAuthMigrationBootstrap />
    <DeepLinkHandler />
    <QuickActionsHandler />
    <PermissionsManager />
    <DeviceManager />
    <ComplianceManager />
    <UnsentChangesNotice />
    <MissingDataNotice />
  </>
);

/** What covers every screen, each above the one before. */
const Overlays = () => (
  <>
    <Suspense fallback={null}>
      <OverlayHosts />
    </Suspense>
    <OverlayWindowLayer />
    <AppToaster />
    <OtaUpdateListener />
    {isDebuggerEnabled() && (
      <Suspense fallback={null}>
        <DebugHosts />
      </Suspense>
    )}
    <MavuAlertProvider />
    <PermissionPromptHost />
  </>
);

export function Providers({ children }: { children: ReactNode }) {
  useFocusManagerWiring();
  useOnlineManagerWiring();
  useA11y();

  return (
    <KeyboardProvider>
      <FontScaleProvider>
        <I18nProvider i18n={i18n} defaultComponent={TransDefaultComponent}>
          <AppThemeProvider>
            <QueryClientProvider client={queryClient}>
              <MavuClientProvider client={appClient}>
                <AuthProvider client={authClient}>
                  <AuthRoutingProvider>
                    <Managers />
                    <MavuHeartbeatProvider>
                      <AnalyticsProvider client={analytics}>
                        <ScreenTracker />
                        <DatabaseProvider>
                          <FloatingPopoverProvider abovePopoverChildren={<Overlays />}>
                            <CallLifecycleManager />
                            <DeletedAccountHandler />
                            {children}
                          </FloatingPopoverProvider>
                        </DatabaseProvider>
                      </AnalyticsProvider>
                    </MavuHeartbeatProvider>
                  </AuthRoutingProvider>
                </AuthProvider>
              </MavuClientProvider>
            </QueryClientProvider>
          </AppThemeProvider>
        </I18nProvider>
      </FontScaleProvider>
    </KeyboardProvider>
  );
}
