/*
 * Sets up the app's toasts: it gives each type its icon and classes and creates `toast` and
 * `Toaster` from that one table. Both come from the same call, so a type added to the table gets
 * its method and its look together.
 */
import { createToast, createToastIcon } from "./create-toast";
import type { ToastTypeConfig } from "./type-config";

export type { ToastAction, ToastId } from "./store";

const ICON_SIZE = 20;

const BOX = "min-h-9 rounded-3xl py-2 pl-3 pr-4";

/**
 * Builds one set of text classes around a single colour, so title, description, buttons and close
 * icon match.
 */
const classesIn = (color: string): ToastTypeConfig["classes"] => ({
  title: `text-body2-normal ${color}`,
  description: `text-caption1-normal opacity-80 ${color}`,
  action: "active:opacity-80",
  actionText: `text-body2-high ${color}`,
  cancel: "active:opacity-80",
  cancelText: `text-body2-high opacity-80 ${color}`,
  closeIcon: `opacity-70 ${color}`,
});

/**
 * Spread into a type's classes below; keys written after the spread win, as the default type's
 * `title` does.
 */
const inverted = classesIn("text-invert-strong");
const warning = classesIn("text-warning-strongest");

export const { toast, Toaster } = createToast({
  default: {
    closeIcon: createToastIcon("x"),
    classes: {
      ...inverted,
      card: `${BOX} bg-miscellaneous-toast-default-background shadow-light`,
      title: "text-ppmori-subheading-normal text-invert-strong",
    },
  },
  success: {
    icon: createToastIcon("toast-success", ICON_SIZE),
    iconClass: "text-icon-success-strong",
    classes: { title: inverted?.title },
  },
  error: {
    icon: createToastIcon("toast-error", ICON_SIZE),
    iconClass: "text-icon-invert-strong",
  },
  warning: {
    icon: createToastIcon("toast-warning", ICON_SIZE),
    iconClass: "text-icon-warning-strongest",
    classes: {
      ...warning,
      card: `${BOX} border border-warning-weaker bg-warning-weakest`,
    },
  },
  info: {
    icon: createToastIcon("toast-info", ICON_SIZE),
    iconClass: "text-icon-invert-strong",
  },
});
