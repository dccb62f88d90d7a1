import { type StyleProp, View, type ViewStyle } from "react-native";
import { useTheme } from "#/src/design-system/theme";
import { openOutside } from "#/src/foundation/external-links";
import { WebView } from "#/src/platform/web-view";
import { colourSchemeScript } from "#/src/platform/web-view/colour-scheme";
import { usePageLoad } from "./use-page-load";
import { WebViewErrorState } from "./web-view-error-state";
import { WebViewProgressBar } from "./web-view-progress-bar";

/** Only https pages open here; the phone opens all other links. */
function handleShouldStartLoadWithRequest(url: string): boolean {
  if (/^(https:\/\/|about:)/i.test(url)) return true;
  openOutside(url);
  return false;
}

interface MavuNativeWebViewProps {
  url: string;
  /** What the page is, for screen readers. */
  title?: string;
  errorCopy: { title: string; retryLabel: string };
  scriptBeforeContentLoaded?: string;
  onMessage?: (message: string) => void;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

export function MavuNativeWebView({
  url,
  title,
  errorCopy,
  scriptBeforeContentLoaded = "",
  onMessage,
  style,
  testID,
}: MavuNativeWebViewProps) {
  const load = usePageLoad();
  const { colorScheme, tokens } = useTheme();
  return (
    <View testID={testID} style={[{ flex: 1 }, style]}>
      <WebViewProgressBar progress={load.progress} visible={load.isLoading && !load.error} />
      {load.error ? (
        <WebViewErrorState {...errorCopy} description={load.error.description} onRetry={load.retry} />
      ) : (
        <WebView
          source={{ uri: url }}
          title={title}
          mayLoad={handleShouldStartLoadWithRequest}
          onMessage={onMessage}
          scriptBeforeContentLoaded={`${colourSchemeScript(colorScheme)}\n${scriptBeforeContentLoaded}\ntrue;`}
          onLoadStart={load.start}
          onLoadProgress={load.advance}
          onLoadEnd={load.end}
          onError={load.fail}
          onHttpError={load.refuse}
          backgroundColor={tokens.colors.background.beige.weakest}
          testID={testID && `${testID}-webview`}
        />
      )}
    </View>
  );
}
