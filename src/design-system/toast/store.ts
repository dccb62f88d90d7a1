import type { ReactElement } from "react";
import { createListeners } from "#/src/platform/subscription";

export type ToastId = number | string;
export type ToastType = "default" | "success" | "error" | "warning" | "info" | "loading";
export type ToastText = string | ReactElement;

export interface ToastAction {
  label: string;
  onClick: () => void;
}

export interface ToastData {
  id: ToastId;
  type: ToastType;
  title?: ToastText;
  description?: ToastText | null;
  /** In milliseconds; Infinity never closes. */
  duration?: number;
  icon?: ReactElement;
  action?: ToastAction | ReactElement;
  /** Closes the toast as well. */
  cancel?: ToastAction | ReactElement;
  className?: string;
  /** False forbids the user to close the toast by hand. */
  dismissible?: boolean;
  /** The user sent the toast away. */
  onDismiss?: (toast: ToastData) => void;
  /** The toast's time ran out. */
  onAutoClose?: (toast: ToastData) => void;
  customRender?: (id: ToastId) => ReactElement;
}

interface Change {
  toasts: readonly ToastData[];
}

/** Newest first. A list once handed out never changes. */
let toasts: readonly ToastData[] = [];
let maximum = 3;
const listeners = createListeners<Change>();

function change(next: readonly ToastData[]) {
  toasts = next;
  listeners.emit({ toasts });
}

export function subscribe(listener: (change: Change) => void): () => void {
  const { remove } = listeners.add(listener);
  listener({ toasts });
  return remove;
}

/** Holds from the next new toast on. */
export function setMaxToasts(count: number): void {
  maximum = count;
}

export const getToasts = (): ToastData[] => [...toasts];
export const isToastActive = (id: ToastId): boolean => toasts.some((toast) => toast.id === id);

/** A toast with the id of a listed one updates that one in its place. */
export function addToast(toast: ToastData): void {
  change(
    isToastActive(toast.id)
      ? toasts.map((listed) => (listed.id === toast.id ? { ...listed, ...toast } : listed))
      : [toast, ...toasts].slice(0, maximum),
  );
}

export function dismissToast(id?: ToastId): void {
  change(id === undefined ? [] : toasts.filter((toast) => toast.id !== id));
}

export function getToastBottomPadding(edge: {
  bottomInset: number;
  isBottom: boolean;
  keyboardHeight: number;
  offset: number;
}): number {
  return edge.isBottom ? Math.max(edge.bottomInset, edge.keyboardHeight) + edge.offset : 0;
}
