/*
 * Carries toast state down to the parts that draw it, through two contexts: one for what all
 * toasts of a host share, one for a single toast. `useToast` merges both, so a toast's content
 * needs one hook.
 */
import { createContext, type ReactElement, use } from "react";
import type { ToastData } from "./store";
import type { ToastTypeConfig } from "./type-config";

export type ToastPosition = "bottom-center" | "top-center";

interface ToasterState {
  position: ToastPosition;
  defaultDuration: number;
  /** While the app is not in the foreground. */
  isPaused: boolean;
  closeButton: boolean;
}

interface ToastState {
  toast: ToastData;
  icon: ReactElement | undefined;
  closeIcon: ReactElement | undefined;
  classes: NonNullable<ToastTypeConfig["classes"]>;
  dismiss: () => void;
}

/**
 * Both contexts default to undefined, which lets the hooks tell a missing provider from a real
 * value and throw a message that names the wrapper needed.
 */
export const ToasterContext = createContext<ToasterState | undefined>(undefined);
export const ToastContext = createContext<ToastState | undefined>(undefined);

export function useToasterContext(): ToasterState {
  const toaster = use(ToasterContext);
  if (!toaster) throw new Error("useToasterContext must be used within a Toaster");
  return toaster;
}

/** For a toast's own content: its record, and the way to close it. */
export function useToast(): ToasterState & ToastState {
  const toaster = useToasterContext();
  const toast = use(ToastContext);
  if (!toast) throw new Error("useToast must be used within a ToastShell");
  return { ...toaster, ...toast };
}
