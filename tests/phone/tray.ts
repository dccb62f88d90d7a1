import type { CallPush } from "#/src/platform/notifications/call-push";

export interface Action {
  identifier: string;
  buttonTitle: string;
  options?: { opensAppToForeground?: boolean };
}

export interface Posted {
  identifier: string;
  content: {
    title?: string | null;
    body?: string | null;
    data?: unknown;
    sound?: unknown;
    categoryIdentifier?: string | null;
  };
  trigger: { channelId?: string; seconds?: number; remoteMessage?: { data: object } } | null;
}

/** The user's answer to a notification, as the app is told of it. */
export interface Response {
  actionIdentifier: string;
  notification: { date: number; request: Posted };
}

/** What Android itself keeps of the app's notifications, whether or not the app runs. */
export interface Tray {
  channels: Set<string>;
  /** Each with its buttons. */
  categories: Map<string, Action[]>;
  /** By identifier, oldest first. */
  posted: Map<string, Posted>;
  /** The titles of those that sounded and vibrated, and when the last one did. */
  felt: string[];
  feltAt: number;
}

export const createTray = (): Tray => ({
  channels: new Set(),
  categories: new Map(),
  posted: new Map(),
  felt: [],
  feltAt: Number.NEGATIVE_INFINITY,
});

/** Lists a notification, and lets it be felt unless another one of the app was within the last second. */
export function list(tray: Tray, request: Posted, now: number): void {
  const { title, sound } = request.content;
  tray.posted.set(request.identifier, request);
  if (sound === false || now - tray.feltAt < 1000) return;
  tray.felt.push(title ?? "");
  tray.feltAt = now;
}

const FALLBACK_CHANNEL = "miscellaneous";
const TAP = "expo.modules.notifications.actions.DEFAULT";

/** A notification without a channel, or with an unknown one, belongs to the fallback channel. */
export const channelOf = ({ channels }: Tray, { trigger }: Posted): string =>
  trigger?.channelId && channels.has(trigger.channelId) ? trigger.channelId : FALLBACK_CHANNEL;

/** A push as Firebase hands it to the app: texts alone. */
export const fromPush = (push: CallPush): Posted => ({
  identifier: push.tag,
  content: {
    title: push.title,
    body: push.message,
    data: JSON.parse(push.body),
    categoryIdentifier: push.categoryId,
  },
  trigger: { channelId: push.channelId, remoteMessage: { data: push } },
});

/** The user's finger on the newest notification that has such a button, or on the newest with such a title. */
export function respond(tray: Tray, text: string): { response: Response; opensApp: boolean } {
  for (const request of [...tray.posted.values()].reverse()) {
    const notification = { date: Date.now(), request };
    if (request.content.title === text) {
      tray.posted.delete(request.identifier);
      return { response: { actionIdentifier: TAP, notification }, opensApp: true };
    }
    const actions = tray.categories.get(request.content.categoryIdentifier ?? "") ?? [];
    const action = actions.find(({ buttonTitle }) => buttonTitle === text);
    if (!action) continue;
    const { identifier: actionIdentifier, options } = action;
    return {
      response: { actionIdentifier, notification },
      opensApp: options?.opensAppToForeground !== false,
    };
  }
  throw new Error(`No notification says ${text}`);
}
