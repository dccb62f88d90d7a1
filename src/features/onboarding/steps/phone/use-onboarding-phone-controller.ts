import { useRouter } from "expo-router";
import { useState } from "react";
import { useAnalytics } from "#/src/analytics/provider";
import { isSupportedServiceCountry } from "#/src/api/compliance-rules";
import { MavuContactsModule } from "#/src/platform/contacts";
import { useAuthFlow } from "../../auth/auth-flow";
import { validatePhone } from "../../auth/validators";
import { playOnboardingImpact, useOnboardingInputHaptic } from "../../kit";
import { useSend } from "../../machine/flow";
import { useOnboardingObservability } from "../observability";

/** The region to which the number belongs. It may differ from the selected one, as some countries share a dial code. */
function detectRegion(phoneNumber: string, selectedRegion: string): string {
  try {
    return MavuContactsModule.getRegionCode(phoneNumber, selectedRegion) || selectedRegion;
  } catch {
    return selectedRegion;
  }
}

export function useOnboardingPhoneController() {
  const { rawPhone, setRawPhone, countryCode, setCountryCode, country, dialCode, fullPhone, sendOtp } =
    useAuthFlow();
  const [error, setError] = useState<string>();
  const [loading, setLoading] = useState(false);
  const sendPhoneNumber = useSend("SUBMIT.phoneNumber");
  const sendGeoPermissionsBlocked = useSend("RESULT.geoPermissionsBlocked");
  const { trackStep } = useOnboardingObservability();
  const analytics = useAnalytics();
  const playInputHaptic = useOnboardingInputHaptic();
  const router = useRouter();

  const handlePhoneChange = (digits: string) => {
    if (digits !== rawPhone) playInputHaptic();
    setRawPhone(digits);
    setError(undefined);
  };

  const submit = async () => {
    if (loading) return;
    const invalid = validatePhone(fullPhone);
    setError(invalid);
    if (invalid) return;

    const region = detectRegion(fullPhone, countryCode);
    const selectRegion = () => {
      if (region !== countryCode) setCountryCode(region);
    };
    playOnboardingImpact("medium");
    setLoading(true);
    const startedAt = Date.now();
    trackStep({ event: "started", step: "otp_send" });
    const result = await sendOtp(fullPhone);
    const duration_ms = Date.now() - startedAt;

    if (result.success) {
      selectRegion();
      trackStep({ event: "completed", step: "otp_send", duration_ms });
      void analytics.track("phone_number_verification_initiated", { verification_method: "sms" });
      // The button goes on showing that it is busy until the next step replaces this screen.
      sendPhoneNumber({ countryCode: region, phoneNumber: fullPhone });
      return;
    }

    trackStep({
      event: "failed",
      step: "otp_send",
      result: result.failureResult ?? "unknown",
      duration_ms,
      error_code: result.errorCode,
    });
    setLoading(false);
    if (result.failureReason === "geoPermissionsBlocked" && !isSupportedServiceCountry(region)) {
      selectRegion();
      sendGeoPermissionsBlocked({ countryCode: region, phoneNumber: fullPhone });
    } else {
      setError(result.error);
    }
  };

  return {
    phone: rawPhone && MavuContactsModule.formatAsYouType(rawPhone, countryCode),
    handlePhoneChange,
    country,
    dialCode,
    error,
    loading,
    openCountryPicker: () => router.navigate("/country-picker"),
    submit,
  };
}
