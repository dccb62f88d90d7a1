// Stub: replaced by its owner.
export const CallLifecycleManager = () => null;
export const CallOverlay = () => null;
export const CallPreflightBlockerHost = () => null;
export const useUnsignedRequiredConsentForService = (_options: {
  enabled: boolean;
}): { data: string | null; isLoading: boolean } => ({ data: null, isLoading: false });
