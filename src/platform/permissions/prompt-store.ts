import { create } from "zustand";
import type { PermissionKind } from "./contract";

interface Prompt {
  kind: PermissionKind;
  answer(allow: boolean): void;
}

/** What the phone shows over the app: its prompts, one after another, and the app's page in its settings. */
export const usePromptStore = create<{ prompts: Prompt[]; settingsOpen: boolean }>()(() => ({
  prompts: [],
  settingsOpen: false,
}));

export const promptActions = {
  ask: (kind: PermissionKind) =>
    new Promise<boolean>((resolve) => {
      usePromptStore.setState(({ prompts }) => ({ prompts: [...prompts, { kind, answer: resolve }] }));
    }),
  current: () => usePromptStore.getState().prompts[0]?.kind,
  answer(allow: boolean) {
    const [prompt, ...rest] = usePromptStore.getState().prompts;
    usePromptStore.setState({ prompts: rest });
    prompt?.answer(allow);
  },
  openSettings: () => usePromptStore.setState({ settingsOpen: true }),
  closeSettings: () => usePromptStore.setState({ settingsOpen: false }),
};
