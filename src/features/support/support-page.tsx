import { useLingui } from "@lingui/react/macro";
import { useNavigation } from "expo-router";
import { usePreventRemove } from "expo-router/react-navigation";
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "#/src/design-system/theme";
import { useGoBack } from "#/src/design-system/use-go-back";
import { envConfig } from "#/src/foundation/environment";
import { openOutside } from "#/src/foundation/external-links";
import { systemInfo } from "#/src/platform/device-info/system";
import { WebView, type WebViewHandle } from "#/src/platform/web-view";
import { colourSchemeScript } from "#/src/platform/web-view/colour-scheme";
import { useHome } from "#/src/services/auth/use-home";
import { supportActions } from "#/src/services/support/support-store";
import { Waiting } from "./waiting";

/** After this time the page is shown, even if the messenger hasn't said that it is ready. */
const REVEAL_MS = 8000;
const SHUTDOWN_MS = 150;

const SHUTDOWN = `
try { if (typeof window.Intercom === "function") window.Intercom("shutdown"); } catch {}
try { window.location.replace("about:blank"); } catch {}
true;`;

const getUserAgent = () =>
  `Mavu-Phone-Android/${systemInfo.getAppVersion() || "unknown"} (Linux; Android ${systemInfo.getApiLevel()}; Mobile)`;

/** The page stays where it is; what it links to opens outside the app. */
function mayLoad(url: string): boolean {
  if (url.startsWith("about:")) return true;
  openOutside(url);
  return false;
}

/** Lets the messenger end before its page goes. */
function useShutdown() {
  const navigation = useNavigation();
  const page = useRef<WebViewHandle>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  usePreventRemove(true, ({ data: { action } }) => {
    const leave = () => navigation.dispatch(action);
    if (timer.current !== undefined) {
      clearTimeout(timer.current);
      leave();
      return;
    }
    page.current?.runScript(SHUTDOWN);
    timer.current = setTimeout(leave, SHUTDOWN_MS);
  });
  return page;
}

export function SupportPage({ html }: { html: string }) {
  const { t } = useLingui();
  const goBack = useGoBack(useHome());
  const page = useShutdown();
  const { colorScheme, tokens } = useTheme();
  const background = tokens.colors.background.neutral.strongest;
  // A newer page waits for the next opening: in this one somebody may be writing.
  const [source] = useState({ html, baseUrl: envConfig.api.baseURL });
  const [isRevealed, setIsRevealed] = useState(false);

  useEffect(() => {
    supportActions.enterScreen();
    supportActions.clearUnread();
    return supportActions.leaveScreen;
  }, []);

  useEffect(() => {
    if (isRevealed) return;
    const timer = setTimeout(() => setIsRevealed(true), REVEAL_MS);
    return () => clearTimeout(timer);
  }, [isRevealed]);

  return (
    <View className="flex-1">
      <WebView
        ref={page}
        source={source}
        title={t`Mavu Customer Support`}
        mayLoad={mayLoad}
        onMessage={(message) => {
          if (message === "intercom-ready") setIsRevealed(true);
          else if (message === "intercom-hide") goBack();
        }}
        scriptBeforeContentLoaded={`${colourSchemeScript(colorScheme)}\ntrue;`}
        userAgent={getUserAgent()}
        backgroundColor={background}
        testID="support-webview"
      />
      {isRevealed ? null : (
        <View style={[StyleSheet.absoluteFill, { backgroundColor: background }]}>
          <Waiting />
        </View>
      )}
    </View>
  );
}
