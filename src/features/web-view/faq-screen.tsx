import { useLingui } from "@lingui/react/macro";
import { EXTERNAL_URLS } from "#/src/foundation/external-links";
import { MavuNativeWebView } from "./mavu-native-web-view";

/** Where a link to the questions and answers leads. */
export function FaqScreen() {
  const { t } = useLingui();
  return (
    <MavuNativeWebView
      url={EXTERNAL_URLS.faq}
      title={t`FAQ`}
      errorCopy={{ title: t`Couldn't load page`, retryLabel: t`Try Again` }}
    />
  );
}
