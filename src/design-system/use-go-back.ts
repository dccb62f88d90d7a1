import { type Href, useRouter } from "expo-router";

/** Back to the screen before, or to `home`: a link or a reload may have left nothing beneath. */
export function useGoBack(home: Href = "/(app)/(tabs)"): () => void {
  const router = useRouter();
  return () => (router.canGoBack() ? router.back() : router.replace(home));
}
