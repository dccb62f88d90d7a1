import type { Host, Payload } from "./host";
import { later, type Runtime } from "./runtime";

interface Notification extends Payload {
  id: string;
  title?: string;
  android: {
    channelId: string;
    asForegroundService?: boolean;
    foregroundServiceTypes?: number[];
    actions?: { title: string; pressAction: { id: string } }[];
  };
}

const ACTION_PRESS = 2;
/** The library waits that long for React Native before its first task. */
const FIRST_TASK_MS = 500;

/** What each type of service asks for: the permissions of the manifest, and whether the app must be in front. */
const TYPES: Record<number, { needs: string[]; inFront?: boolean }> = {
  4: { needs: ["FOREGROUND_SERVICE_PHONE_CALL", "MANAGE_OWN_CALLS"] },
  128: { needs: ["FOREGROUND_SERVICE_MICROPHONE", "RECORD_AUDIO"], inFront: true },
};

/** react-native-notify-kit's native side, as far as the app uses it. */
export function createNotifyKit(host: Host, runtime: Runtime) {
  let service: Notification | undefined;

  /** As ForegroundService.onStartCommand: what Android throws there ends the app. */
  function start(notification: Notification) {
    const { channelId, foregroundServiceTypes: types = [] } = notification.android;
    for (const type of types) {
      const { needs, inFront } = TYPES[type] ?? { needs: ["a type that is played"] };
      const missing = needs.filter((name) =>
        name === "RECORD_AUDIO"
          ? !host.isGranted(`android.permission.${name}`)
          : !host.linked.permissions.includes(`android.permission.${name}`),
      );
      if (missing.length > 0 || (inFront && runtime.isPaused()))
        return host.fault(
          "SecurityException",
          new Error(`Starting FGS with type ${type} requires ${missing}`),
        );
    }
    if (!host.storage.tray.channels.has(channelId))
      return host.fault("crash", new Error(`Bad notification: no channel ${channelId}`));
    service = notification;
    host.setTimeout(
      () =>
        runtime.startTask("app.notifee.foreground-service-headless-task", { notification }, () => {
          if (service === notification) service = undefined;
        }),
      FIRST_TASK_MS,
    );
  }

  return {
    module: {
      getConstants: () => ({ ANDROID_API_LEVEL: 35 }),
      displayNotification: (notification: Notification) =>
        later(host, () => {
          if (!notification.android.asForegroundService) {
            if (service?.id !== notification.id) throw new Error("Only services are played");
            Object.assign(service, notification);
            return;
          }
          if (runtime.isPaused()) throw new Error("ForegroundServiceStartNotAllowedException");
          start(notification);
        }),
      stopForegroundService: () =>
        later(host, () => {
          service = undefined;
        }),
    },
    tasks: { notifyTaskFinished: runtime.finishTask, notifyTaskRetry: () => Promise.resolve(false) },
    titles: (channel?: string) =>
      service && (!channel || service.android.channelId === channel) ? [service.title ?? ""] : [],
    /** As ReceiverService: in front the app gets an event, behind others a task. */
    press(button: string): boolean {
      const action = service?.android.actions?.find(({ title }) => title === button);
      if (!service || !action) return false;
      const event = {
        type: ACTION_PRESS,
        detail: { notification: service, pressAction: action.pressAction },
      };
      const key = "app.notifee.notification-event";
      if (runtime.isAway()) runtime.startTask(key, { ...event, headless: true });
      else runtime.emit(key, { ...event, headless: false });
      return true;
    },
  };
}
