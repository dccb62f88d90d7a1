import { useNavigation, useRouter } from "expo-router";

interface Navigation {
  canGoBack(): boolean;
  goBack(): void;
}

/** Leaves all screens of the flow at once. `modal` is the navigation of the flow itself. */
export function useCloseFlow(modal: Navigation | undefined): () => void {
  const router = useRouter();
  return () => (modal?.canGoBack() ? modal.goBack() : router.replace("/"));
}

/** For the screens within the flow. */
export const useCloseFlowFromScreen = () => useCloseFlow(useNavigation().getParent());
