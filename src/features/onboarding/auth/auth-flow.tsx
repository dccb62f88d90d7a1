import { createContext, type ReactNode, use, useState } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { type Country, DEFAULT_COUNTRY_CODE, findCountry } from "#/src/foundation/phone-numbers/countries";
import { MavuContactsModule } from "#/src/platform/contacts";
import { useAuthClient } from "#/src/services/auth/session";
import { useOnboardingSamplePhoneDebugValue } from "../kit/debug-values";
import { asPhoneOtpClient, usePhoneOtp } from "./phone-otp";

export type { AuthStepFailureResult } from "./auth-errors";
export type { PhoneOtpResult } from "./phone-otp";

const DEFAULT_DIAL_CODE = "+1";

interface AuthFlow extends ReturnType<typeof usePhoneOtp> {
  /** Only the digits, without the country's dial code. */
  rawPhone: string;
  setRawPhone: (digits: string) => void;
  countryCode: string;
  setCountryCode: (code: string) => void;
  country: Country | undefined;
  dialCode: string;
  /** E.164; empty without digits. */
  fullPhone: string;
  digitCount: number;
}

const AuthFlowContext = createContext<AuthFlow | null>(null);

/** Keeps the phone number with which the user signs in, for all screens of the registration. */
export function AuthFlowProvider({ children }: { children: ReactNode }) {
  const samplePhone = useOnboardingSamplePhoneDebugValue();
  const [typedPhone, setRawPhone] = useState<string>();
  const rawPhone = typedPhone ?? samplePhone;
  const [countryCode, setCountryCode] = useState(DEFAULT_COUNTRY_CODE);
  const otp = usePhoneOtp(asPhoneOtpClient(useAuthClient()));
  const country = findCountry(countryCode);
  const dialCode = country?.dialCode ?? DEFAULT_DIAL_CODE;
  const fullPhone =
    rawPhone && (MavuContactsModule.formatE164(rawPhone, countryCode) || `${dialCode}${rawPhone}`);

  return (
    <AuthFlowContext
      value={{
        ...otp,
        rawPhone,
        setRawPhone,
        countryCode,
        setCountryCode,
        country,
        dialCode,
        fullPhone,
        digitCount: rawPhone.length,
      }}
    >
      {children}
    </AuthFlowContext>
  );
}

export function useAuthFlow(): AuthFlow {
  const flow = use(AuthFlowContext);
  if (!flow) throw new ProviderMissingError("AuthFlowProvider");
  return flow;
}
