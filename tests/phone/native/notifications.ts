import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

interface Action {
  identifier: string;
  buttonTitle: string;
}

interface Shown {
  identifier: string;
  content: { title?: string; categoryIdentifier?: string };
  trigger: object | null;
}

/** What the phone lists above all apps, with its buttons. */
export function createNotifications(host: Host) {
  const categories = new Map<string, Action[]>();
  const shown = new Map<string, Shown>();
  const channels = new Set<string>();
  const modules: Record<string, Played> = {
    ExpoNotificationCategoriesModule: {
      setNotificationCategoryAsync: (id: string, actions: Action[]) =>
        later(host, () => void categories.set(id, actions)),
    },
    ExpoNotificationChannelManager: {
      setNotificationChannelAsync: (id: string) => later(host, () => void channels.add(id)),
    },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync: (identifier: string, content: Shown["content"], trigger: Shown["trigger"]) =>
        later(host, () => {
          shown.set(identifier, { identifier, content, trigger });
          return identifier;
        }),
    },
    ExpoNotificationPresenter: {
      dismissNotificationAsync: (identifier: string) => later(host, () => void shown.delete(identifier)),
    },
  };
  return {
    modules,
    hasChannel: (id: string) => channels.has(id),
    titles: () => [...shown.values()].map(({ content }) => content.title ?? ""),
    /** Presses a button of the newest notification. */
    press(button: string) {
      const request = [...shown.values()].at(-1);
      const actions = categories.get(request?.content.categoryIdentifier ?? "");
      const action = actions?.find(({ buttonTitle }) => buttonTitle === button);
      if (!action) throw new Error(`No notification has a button ${button}`);
      const emitter = globalThis.expo.modules.ExpoNotificationsEmitter as unknown as {
        emit(event: string, response: object): void;
      };
      emitter.emit("onDidReceiveNotificationResponse", {
        actionIdentifier: action.identifier,
        notification: { date: Date.now(), request },
      });
    },
  };
}
