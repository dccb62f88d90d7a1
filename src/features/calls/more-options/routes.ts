import type { MessageDescriptor } from "@lingui/core";
import type { ComponentType } from "react";

export type CallMoreOptionsRouteName = "main" | "add-participant" | "contacts" | "dialer" | "call-language";

/** One page of the sheet. */
export interface CallMoreOptionsRouteConfig {
  render: ComponentType;
  title: MessageDescriptor;
  /** The page to which "Back" leads, wherever the user came from. */
  parent?: CallMoreOptionsRouteName;
  prefersExpanded?: boolean;
  /** A page that scrolls keeps the sheet from being dragged. */
  sheetGesturesEnabled?: boolean;
}

export interface CallMoreOptionsRouter {
  initialRoute: CallMoreOptionsRouteName;
  routes: Readonly<Partial<Record<CallMoreOptionsRouteName, CallMoreOptionsRouteConfig>>>;
}
