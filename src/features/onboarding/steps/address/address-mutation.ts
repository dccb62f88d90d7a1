import { useUpdateEmergencyAddress } from "#/src/features/address";

/** The step tells of a failure beside the address. */
export const useOnboardingAddressMutation = () => useUpdateEmergencyAddress({ silent: true });
