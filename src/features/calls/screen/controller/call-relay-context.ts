import { createContext, use } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import type { MavuRelayCallViewProps } from "../contract";

/**
 * What the view of the call is told, and what it reports to. The words aren't among it, neither those heard nor those
 * being typed: they come several times a second, and only the view itself follows them.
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
