import { channelOf, list, type Posted, type Response, respond } from "../tray";
import type { Activities } from "./activities";
import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later, type Runtime } from "./runtime";

const PERMISSION = "android.permission.POST_NOTIFICATIONS";

interface Behavior {
  shouldShowBanner: boolean;
  shouldShowList: boolean;
}

/** expo-notifications' native side, over the list that Android keeps. */
export function createNotifications(host: Host, runtime: Runtime, activities: Activities) {
  const { tray } = host.storage;
  /** Notifications that came while the app is in front, which still has to say whether to show them. */
  const undecided = new Map<string, Posted>();
  const scheduled = new Map<string, number>();
  let lastResponse: Response | null = host.settings.response ?? null;

  const emit = (module: string, event: string, payload: object) =>
    (globalThis.expo.modules[module] as unknown as { emit(event: string, payload: object): void }).emit(
      event,
      payload,
    );
  /** The library has some steps to go before Android hears of it. */
  async function post(request: Posted): Promise<void> {
    for (let step = 0; step < 3; step++) await later(host, () => {});
    const { title, body } = request.content;
    if ((title || body) && host.isGranted(PERMISSION)) list(tray, request, host.now());
  }
  function receive(request: Posted, isPush = false): void {
    if (runtime.isAway()) {
      void post(request);
      return;
    }
    const notification = { date: Date.now(), request };
    emit("ExpoNotificationsEmitter", "onDidReceiveNotification", notification);
    // A push of data alone is for the app.
    if (isPush) return;
    undecided.set(request.identifier, request);
    const id = request.identifier;
    emit("ExpoNotificationsHandlerModule", "onHandleNotification", { id, notification });
  }
  const permission = () => {
    const granted = host.isGranted(PERMISSION);
    return {
      status: granted ? "granted" : "denied",
      granted,
      canAskAgain: true,
      expires: "never",
      android: { importance: 3 },
    };
  };

  const modules: Record<string, Played> = {
    ExpoNotificationPermissionsModule: {
      getPermissionsAsync: () => later(host, permission),
      requestPermissionsAsync: () => activities.ask([PERMISSION]).then(permission),
    },
    // The build has no google-services.json, so Firebase was never started.
    ExpoPushTokenManager: {
      getDevicePushTokenAsync: () =>
        later(host, () => {
          throw new Error("Default FirebaseApp is not initialized in this process example.mavu.app.");
        }),
    },
    ExpoNotificationsEmitter: {
      getLastNotificationResponse: () => lastResponse,
      clearLastNotificationResponse: () => {
        lastResponse = null;
      },
    },
    ExpoNotificationsHandlerModule: {
      handleNotificationAsync: (id: string, { shouldShowBanner, shouldShowList }: Behavior) =>
        later(host, () => {
          const request = undecided.get(id);
          if (!request) throw new Error(`The notification ${id} was already handled`);
          undecided.delete(id);
          if (shouldShowBanner || shouldShowList) void post(request);
        }),
    },
    // The launcher has no number of its own: to clear it is to clear the list.
    ExpoBadgeModule: {
      setBadgeCountAsync: (count: number) =>
        later(host, () => {
          if (count === 0) tray.posted.clear();
          return true;
        }),
    },
    ExpoNotificationCategoriesModule: {
      setNotificationCategoryAsync: (id: string, actions: []) =>
        later(host, () => void tray.categories.set(id, actions)),
    },
    ExpoNotificationChannelManager: {
      setNotificationChannelAsync: (id: string) => later(host, () => void tray.channels.add(id)),
    },
    ExpoNotificationScheduler: {
      scheduleNotificationAsync: (
        identifier: string,
        content: Posted["content"],
        trigger: Posted["trigger"],
      ) =>
        later(host, () => {
          const request = { identifier, content, trigger };
          const ms = (trigger?.seconds ?? 0) * 1000;
          scheduled.set(
            identifier,
            host.setTimeout(() => receive(request), ms),
          );
          return identifier;
        }),
      cancelScheduledNotificationAsync: (identifier: string) =>
        later(host, () => host.clear(scheduled.get(identifier) ?? 0)),
    },
    ExpoNotificationPresenter: {
      getPresentedNotificationsAsync: () =>
        later(host, () => [...tray.posted.values()].map((request) => ({ date: Date.now(), request }))),
      dismissNotificationAsync: (identifier: string) =>
        later(host, () => void tray.posted.delete(identifier)),
      dismissAllNotificationsAsync: () => later(host, () => tray.posted.clear()),
    },
  };

  return {
    modules,
    receivePush: (request: Posted) => receive(request, true),
    titles: (channel?: string) =>
      [...tray.posted.values()]
        .filter((request) => !channel || channelOf(tray, request) === channel)
        .map(({ content }) => content.title ?? ""),
    /** The user presses a button of a notification, or the notification itself by its title. */
    press(text: string): void {
      const { response, opensApp } = respond(tray, text);
      if (opensApp) runtime.show(true);
      lastResponse = response;
      emit("ExpoNotificationsEmitter", "onDidReceiveNotificationResponse", response);
    },
  };
}
