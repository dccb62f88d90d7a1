import { type ConsentFormName, isDemoAccount, isFccCountry } from "#/src/api/compliance-rules";
import { useComplianceSignatures } from "#/src/api/queries/compliance";
import { useSettings } from "#/src/api/queries/settings";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { getChangeServiceTargetForm } from "#/src/features/compliance";

interface SettingsBanners {
  showSelfCertification: boolean;
  selfCertificationTargetForm: ConsentFormName | null;
  showCallForwardingPromotion: boolean;
}

const NO_BANNERS: SettingsBanners = {
  showSelfCertification: false,
  selfCertificationTargetForm: null,
  showCallForwardingPromotion: false,
};

/** At most one: the law's request comes before the offer. */
export function useSettingsBanners(): SettingsBanners {
  const identity = useGetUser((user) => user.settings?.identity).data;
  const signatures = useComplianceSignatures().data;
  const isFcc = isFccCountry(useUserCountryCode());
  const settings = useSettings(({ call_forwarding_enabled, communication_preference }) => ({
    isForwarded: call_forwarding_enabled,
    preference: communication_preference,
  })).data;
  if (!identity || !signatures || !settings?.preference || isDemoAccount(identity)) return NO_BANNERS;

  const form = getChangeServiceTargetForm(settings.preference);
  if (isFcc && !signatures[form]?.signed)
    return { ...NO_BANNERS, showSelfCertification: true, selfCertificationTargetForm: form };
  // Null tells that forwarding was never set up; an absent field tells nothing.
  const isOffered = settings.isForwarded !== undefined && settings.isForwarded !== true;
  return { ...NO_BANNERS, showCallForwardingPromotion: isOffered };
}
