import type { ComponentProps } from "react";
import { MavuIcon, type MavuIconName } from "../icon";
import { buildToastApi } from "./api";
import type { ToastType } from "./store";
import { Toaster as ToasterHost } from "./toaster";
import type { ToastTypeConfig } from "./type-config";

/** The toast functions and the host that draws their toasts, sharing one set of looks. */
export function createToast<Type extends ToastType>(typeConfigs: Record<Type, ToastTypeConfig>) {
  // biome-ignore lint/correctness/noComponentHookFactories: called once, when the module loads
  const Toaster = (props: Omit<ComponentProps<typeof ToasterHost>, "typeConfigs">) => (
    <ToasterHost {...props} typeConfigs={typeConfigs} />
  );
  return { toast: buildToastApi(typeConfigs), Toaster };
}

export const createToastIcon = (name: MavuIconName, size?: number) =>
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each icon, when the module loads
  function ToastIcon({ className }: { className?: string }) {
    return <MavuIcon name={name} size={size} className={className} allowFontScaling={false} />;
  };
