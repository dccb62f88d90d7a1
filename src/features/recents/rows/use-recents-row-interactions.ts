interface RecentsRowInteractions {
  isEditing: boolean;
  useCallButtonLayout: boolean;
  handleRowPress: (id: string) => void;
  handleCallPress: (id: string) => void;
}

/** A press on a row calls and its button opens the details, or the other way round. */
export function useRecentsRowInteractions({
  isEditing,
  useCallButtonLayout,
  handleRowPress,
  handleCallPress,
}: RecentsRowInteractions) {
  "use memo";
  const [onPress, onTrailingPress] = useCallButtonLayout
    ? [handleRowPress, handleCallPress]
    : [handleCallPress, handleRowPress];
  return {
    rowInteractionMode: useCallButtonLayout ? "call-button" : "tap-to-call",
    onRowPress: ({ id }: { id: string }) => {
      if (!isEditing) onPress(id);
    },
    onTrailingActionPress: ({ id }: { id: string }) => onTrailingPress(id),
  } as const;
}
