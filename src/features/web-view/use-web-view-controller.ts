import { useLocalSearchParams } from "expo-router";
import { useGoBack } from "#/src/design-system/use-go-back";
import { EXTERNAL_URLS } from "#/src/foundation/external-links";
import { useHome } from "#/src/services/auth/use-home";

const ALLOWED: ReadonlySet<unknown> = new Set(Object.values(EXTERNAL_URLS));

/** The page that the route names, if it is one of the app's own choice. */
export function useWebViewController() {
  const { url, title } = useLocalSearchParams<{ url?: string; title?: string }>();
  const isAllowed = ALLOWED.has(url);
  return {
    url: isAllowed ? url : undefined,
    title: isAllowed ? title : undefined,
    handleClose: useGoBack(useHome()),
  };
}
