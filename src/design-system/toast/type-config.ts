import type { ComponentType } from "react";
import { cn } from "../cn";
import type { ToastType } from "./store";

type ToastPart =
  "card" | "title" | "description" | "action" | "actionText" | "cancel" | "cancelText" | "closeIcon";

/** The look of one type of toast. */
export interface ToastTypeConfig {
  icon?: ComponentType<{ className?: string }>;
  closeIcon?: ComponentType<{ className?: string }>;
  classes?: Partial<Record<ToastPart, string>>;
  iconClass?: string;
}

export type ToastTypeConfigs = Partial<Record<ToastType, ToastTypeConfig>>;

/** A type's look lies over the default one; a type without a look has the default one. */
export function resolveTypeConfig(configs: ToastTypeConfigs, type: ToastType): ToastTypeConfig | undefined {
  const base = configs.default;
  const own = configs[type];
  if (!own) return base;
  return {
    ...base,
    ...own,
    classes: { ...base?.classes, ...own.classes },
    iconClass: cn(base?.iconClass, own.iconClass),
  };
}
