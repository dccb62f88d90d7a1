import { getLaunchArgs } from "../app-bridge";
import { exposeControls, HAS_PHONE_CONTROLS } from "../phone";
import { createListeners } from "../subscription";
import type { MavuQuickActions, QuickActionItem } from "./contract";

declare module "../phone" {
  interface PhoneControls {
    quickActions: {
      items(): readonly QuickActionItem[];
      /** The user picks a shortcut while the app runs; the launch argument `quickAction` starts the app by one. */
      press(id: string): void;
    };
  }
}

export function createQuickActions(): MavuQuickActions {
  let items: QuickActionItem[] = [];
  let launchedBy = getLaunchArgs().quickAction;
  const pressed = createListeners<{ id: string }>();

  if (HAS_PHONE_CONTROLS)
    exposeControls("quickActions", { items: () => items, press: (id) => pressed.emit({ id }) });

  return {
    setItems: async (next) => {
      items = [...next];
    },
    clearItems: async () => {
      items = [];
    },
    consumeInitialActionId: () => {
      const id = launchedBy;
      launchedBy = undefined;
      return typeof id === "string" ? id : null;
    },
    addListener: (_event, handler) => pressed.add(handler),
  };
}
