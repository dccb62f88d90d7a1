import { useFocusEffect, useNavigation, useRouter } from "expo-router";
import { useCallback } from "react";

interface Navigation {
  canGoBack(): boolean;
  goBack(): void;
}

/** Leaves all screens of a flow at once. `modal` is the navigation of the flow itself. */
export function useCloseFlow(modal: Navigation | undefined): () => void {
  const router = useRouter();
  return () => (modal?.canGoBack() ? modal.goBack() : router.replace("/(app)/(tabs)"));
}

/** For the screens within the flow. */
export const useCloseFlowFromScreen = () => useCloseFlow(useNavigation().getParent());

/** While the screen is in front, the modal that it belongs to can't be swiped away. */
export function useHeldModal(): void {
  const navigation = useNavigation();
  useFocusEffect(
    useCallback(() => {
      const modal = navigation.getParent();
      modal?.setOptions({ gestureEnabled: false });
      return () => modal?.setOptions({ gestureEnabled: true });
    }, [navigation]),
  );
}
