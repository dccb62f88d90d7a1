import { useRouter } from "expo-router";

/** Back to the screen before, or to the app's first one: a link or a reload may have left nothing beneath. */
export function useGoBack(): () => void {
  const router = useRouter();
  return () => (router.canGoBack() ? router.back() : router.replace("/"));
}
