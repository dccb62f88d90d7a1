import { useState } from "react";
import { refetchUser } from "#/src/api/queries/user";
import {
  type CompleteAddress,
  refetchAddress,
  toEmergencyAddressBody,
  useUpdateEmergencyAddress,
} from "#/src/features/address";
import { useSend } from "../../machine/flow";

/** `silent`, since the step itself shows a failure next to the address. */
const useOnboardingAddressMutation = () => useUpdateEmergencyAddress({ silent: true });

/** Saves the address, reads it again from the backend, and then goes on to the next step. */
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
