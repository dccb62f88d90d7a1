import { useState } from "react";
import { refetchUser } from "#/src/api/queries/user";
import {
  type CompleteAddress,
  refetchAddress,
  toEmergencyAddressBody,
  useUpdateEmergencyAddress,
} from "#/src/features/address";
import { useSend } from "../../machine/flow";

/** The step tells of a failure beside the address. */
const useOnboardingAddressMutation = () => useUpdateEmergencyAddress({ silent: true });

/** Saves the address and reads it back before the registration goes on with it. */
export function useSaveAddress() {
  const { mutateAsync } = useOnboardingAddressMutation();
  const [isSaving, setSaving] = useState(false);
  const sendAddress = useSend("SUBMIT.address");
  const save = async (address: CompleteAddress) => {
    setSaving(true);
    try {
      await mutateAsync({ body: toEmergencyAddressBody(address, address.apt) });
      await Promise.all([refetchAddress(), refetchUser()]);
      sendAddress({ address });
    } finally {
      setSaving(false);
    }
  };
  return { save, isSaving };
}
