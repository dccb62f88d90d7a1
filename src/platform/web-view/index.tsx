import { useImperativeHandle, useRef } from "react";
import { View } from "react-native";
import { WebView as PhoneWebView } from "react-native-webview";
import type { WebViewProps } from "./contract";

export type * from "./contract";

/** The library opens whatever isn't listed here in other apps, unasked: `mayLoad` alone decides. */
const ANY_ORIGIN = ["*"];

const renderNothing = () => <View />;

export function WebView({
  ref,
  source,
  mayLoad,
  onMessage,
  scriptBeforeContentLoaded,
  onLoadStart,
  onLoadProgress,
  onLoadEnd,
  onError,
  onHttpError,
  userAgent,
  backgroundColor,
  title,
  testID,
}: WebViewProps) {
  const view = useRef<PhoneWebView>(null);
  useImperativeHandle(ref, () => ({
    runScript: (script) => view.current?.injectJavaScript(script),
  }));
  return (
    <PhoneWebView
      ref={view}
      testID={testID}
      accessibilityLabel={title}
      source={source}
      originWhitelist={ANY_ORIGIN}
      onShouldStartLoadWithRequest={({ url }) => mayLoad(url)}
      // A page opened in a new window wouldn't be checked by `mayLoad`.
      setSupportMultipleWindows={false}
      allowFileAccess={false}
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data))}
      injectedJavaScriptBeforeContentLoaded={scriptBeforeContentLoaded}
      onLoadStart={onLoadStart}
      onLoadProgress={({ nativeEvent }) => onLoadProgress?.(nativeEvent.progress)}
      onLoadEnd={({ nativeEvent }) => {
        if (!("code" in nativeEvent)) onLoadEnd?.();
      }}
      onError={({ nativeEvent: { description, code } }) => onError?.({ description, code })}
      onHttpError={({ nativeEvent: { description, statusCode } }) =>
        onHttpError?.({ description, code: statusCode })
      }
      renderError={renderNothing}
      userAgent={userAgent}
      textZoom={100}
      scalesPageToFit={false}
      pullToRefreshEnabled
      allowsBackForwardNavigationGestures
      keyboardDisplayRequiresUserAction={false}
      hideKeyboardAccessoryView
      style={{ flex: 1, backgroundColor }}
    />
  );
}
