import type { LayoutRectangle } from "react-native";
import { create } from "zustand";
import type { NativeUiModule, TextAction } from "./contract";

interface TextActionMenuRequest {
  anchor: LayoutRectangle;
  actions: TextAction["action"][];
  answer: (choice: TextAction | null) => void;
}

export const useTextActionMenuStore = create<{ request: TextActionMenuRequest | null }>()(() => ({
  request: null,
}));

/** Called without an action when the user dismisses the menu. */
export function chooseTextAction(action?: TextAction["action"]): void {
  const { request } = useTextActionMenuStore.getState();
  useTextActionMenuStore.setState({ request: null });
  request?.answer(action ? { action } : null);
}

export const showTextActionMenu: NativeUiModule["showTextActionMenu"] = (anchor, canCopy, canPaste) => {
  chooseTextAction();
  const actions = (["copy", "paste"] as const).filter((action) => (action === "copy" ? canCopy : canPaste));
  return new Promise((answer) => {
    useTextActionMenuStore.setState({ request: { anchor, actions, answer } });
  });
};
