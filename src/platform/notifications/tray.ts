import { create } from "zustand";
import { appState, change as changeAppState } from "#/src/platform/app-state/index.web";
import { readStatuses } from "#/src/platform/permissions/statuses";
import { getLaunchArgs } from "../app-bridge";
import { createListeners } from "../subscription";
import type {
  NotificationAction,
  NotificationHandler,
  NotificationRequest,
  NotificationResponse,
  ReceivedNotification,
} from "./contract";

interface Tray {
  /** What the phone lists, oldest first. */
  posted: readonly ReceivedNotification[];
  /** What it shows over the app for a moment. */
  banner: ReceivedNotification | null;
  lastResponse: NotificationResponse | null;
}

const launchedBy = getLaunchArgs().notification as NotificationRequest | undefined;

/** The phone's list of notifications, which a browser has to play. */
export const useTrayStore = create<Tray>()(() => ({
  posted: [],
  banner: null,
  lastResponse: launchedBy ? { notification: { request: launchedBy } } : null,
}));

export const received = createListeners<ReceivedNotification>();
export const responses = createListeners<NotificationResponse>();

const buttons = new Map<string, NotificationAction[]>();

let handler: NotificationHandler | undefined;

export function setHandler(next: NotificationHandler): void {
  handler = next;
}

export const isAllowed = () => readStatuses().notifications === "granted";

const idOf = ({ request }: ReceivedNotification) => request.identifier;

/** An app in front is told of the notification and decides whether it is shown. Else the phone shows it. */
export async function deliver(notification: ReceivedNotification): Promise<void> {
  const { title, body } = notification.request.content;
  const isVisible = Boolean(title || body);
  if (appState.current() !== "active") {
    if (isVisible) show(notification);
    return;
  }
  received.emit(notification);
  if (!isVisible || !handler) return;
  const id = idOf(notification);
  try {
    const { shouldShowBanner } = await handler.handleNotification(notification);
    if (shouldShowBanner) show(notification);
    handler.handleSuccess(id);
  } catch (error) {
    handler.handleError(id, error);
  }
}

function show(notification: ReceivedNotification): void {
  if (!isAllowed()) return;
  const id = idOf(notification);
  useTrayStore.setState(({ posted }) => ({
    posted: [...posted.filter((other) => idOf(other) !== id), notification],
    banner: notification,
  }));
}

export const trayActions = {
  hideBanner: () => useTrayStore.setState({ banner: null }),

  clear: () => useTrayStore.setState({ posted: [], banner: null }),
  dismiss: (identifier: string) =>
    useTrayStore.setState(({ posted, banner }) => ({
      posted: posted.filter((other) => idOf(other) !== identifier),
      banner: banner && idOf(banner) === identifier ? null : banner,
    })),

  setButtons: (category: string, actions: NotificationAction[]) => void buttons.set(category, actions),

  /** Takes the notification off the list and brings the app to the front. */
  tap: (identifier: string) => respond(find(identifier), undefined, true),

  press(identifier: string, title: string) {
    const notification = find(identifier);
    const actions = buttons.get(notification.request.content.categoryIdentifier ?? "") ?? [];
    const action = actions.find(({ buttonTitle }) => buttonTitle === title);
    if (!action) throw new Error(`The notification "${identifier}" has no button "${title}"`);
    respond(notification, action.identifier, action.options.opensAppToForeground);
  },
};

function find(identifier: string): ReceivedNotification {
  const notification = useTrayStore.getState().posted.find((candidate) => idOf(candidate) === identifier);
  if (!notification) throw new Error(`The phone shows no notification "${identifier}"`);
  return notification;
}

function respond(
  notification: ReceivedNotification,
  actionIdentifier: string | undefined,
  opensApp: boolean,
): void {
  const lastResponse = { notification, actionIdentifier };
  useTrayStore.setState(({ posted }) => ({
    posted: posted.filter((other) => other !== notification),
    banner: null,
    lastResponse,
  }));
  if (opensApp) changeAppState("active");
  responses.emit(lastResponse);
}
