import { createContext, use } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import type { MavuRelayCallViewProps } from "../contract";

/**
 * The properties and callbacks of the call's view, but not the captions and the typed text: these change several times
 * a second, and only the view itself needs them.
 */
export type RelayCallViewProps = Omit<
  MavuRelayCallViewProps,
  "messages" | "draft" | "statusBarHeightDp" | "className" | "style"
>;

export const CallRelayContext = createContext<RelayCallViewProps | null>(null);

export function useCallRelayContext(): RelayCallViewProps {
  const props = use(CallRelayContext);
  if (!props) throw new ProviderMissingError("CallRelayProvider");
  return props;
}
