import { useFocusEffect, useNavigation } from "expo-router";
import { useCallback } from "react";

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
