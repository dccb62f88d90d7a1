import { router } from "expo-router";
import { getConsentFormNameForServiceType } from "#/src/api/compliance-rules";
import type { ServiceType } from "#/src/api/enums";
import { useGetCall } from "#/src/api/queries/calls";
import { useGetUserServiceType } from "#/src/api/queries/user";
import { type CallEntry, CallKind } from "../../engine/types";
import type { ServiceTypeSwitchState } from "./types";

function openServiceTypeChange(serviceType: ServiceType | null): void {
  const targetForm = serviceType && getConsentFormNameForServiceType(serviceType);
  if (targetForm) router.navigate({ pathname: "/compliance/change-service-type", params: { targetForm } });
}

/** Whether the backend found, from this call or those before, that another service would suit the user better. */
export function useServiceTypeSwitch({ callKind, callResult }: CallEntry): ServiceTypeSwitchState {
  const enabled = callKind !== CallKind.Demo && callResult.callId !== "";
  const call = useGetCall(callResult.callId, enabled);
  const serviceType = useGetUserServiceType({ enabled });
  const suggestedServiceType =
    call.data?.usage_service_type_mismatch ?? call.data?.call_service_type_mismatch ?? null;
  const currentServiceType = serviceType.data ?? null;
  return {
    suggestedServiceType,
    currentServiceType,
    isReady: !enabled || !(call.isLoading || serviceType.isLoading),
    isSuccess: currentServiceType !== null && currentServiceType === suggestedServiceType,
    onPress: () => openServiceTypeChange(suggestedServiceType),
  };
}
