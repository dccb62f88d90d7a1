import { useLingui } from "@lingui/react/macro";
import { useHeaderHeight } from "expo-router/react-navigation";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { FormName } from "#/src/api/compliance-rules";
import { useComplianceForms, usePortingRequest, useSubmitPortingRequest } from "#/src/api/queries/compliance";
import { useUserCountryCode } from "#/src/api/queries/user";
import { toast } from "#/src/design-system/toast";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { MavuContactsModule } from "#/src/platform/contacts";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { BOTTOM_MARGIN, getSpacing, SHORT_SCREEN_HEIGHT, useDefaultProviderLayoutAnimation } from "./layout";
import type { Provider } from "./providers";

function formatPhoneAsYouType(text: string, countryCode: string): string {
  if (!text) return "";
  try {
    return MavuContactsModule.formatAsYouType(text, countryCode);
  } catch {
    return text;
  }
}

const isValidNumber = (digits: string, countryCode: string): boolean => {
  try {
    return MavuContactsModule.isValid(digits, countryCode);
  } catch {
    return false;
  }
};

const toE164 = (digits: string, countryCode: string): string | null => {
  try {
    return MavuContactsModule.formatE164(digits, countryCode);
  } catch {
    return null;
  }
};

interface SubmitFacts {
  canSubmit: boolean;
  hasComplianceForm: boolean;
  isPristine: boolean;
  phoneNumber: string;
  provider: Provider | undefined;
}

const isDefaultProviderSubmitDisabled = ({
  canSubmit,
  hasComplianceForm,
  isPristine,
  phoneNumber,
  provider,
}: SubmitFacts): boolean => !canSubmit || !hasComplianceForm || isPristine || !provider || !phoneNumber;

export function useDefaultProviderController() {
  const { t } = useLingui();
  const goBack = useGoBack();
  const isMounted = useIsMounted();
  const countryCode = useUserCountryCode();
  const formId = useComplianceForms().data?.[FormName.IP_RELAY_PORTING_REQUEST];
  const { data: request, isPending, isFetchedAfterMount } = usePortingRequest();
  // While the request is loaded again after a failure, the form stays: the user may be filling it in.
  const isPortingRequestPending = isPending && !isFetchedAfterMount;
  const { mutateAsync, isPending: isSubmitting } = useSubmitPortingRequest();
  const { height: screenHeight } = useWindowSize();
  const fontScale = useFontScale();
  const spacing = getSpacing(screenHeight, fontScale);
  const layout = useDefaultProviderLayoutAnimation({
    ...spacing,
    screenHeight,
    bottomMargin: BOTTOM_MARGIN,
    contentTopPadding: useHeaderHeight(),
  });

  const [provider, setProvider] = useState<Provider>();
  const [phoneNumber, setPhoneNumber] = useState("");
  const [isNumberTouched, setNumberTouched] = useState(false);
  const [isProviderDropdownOpen, setProviderDropdownOpen] = useState(
    fontScale <= 1 && screenHeight > SHORT_SCREEN_HEIGHT,
  );
  const numberFieldRef = useRef<TextInput>(null);
  /** A second press may come before the next render. */
  const isSent = useRef(false);

  const showDropdown = (isOpen: boolean) => {
    setProviderDropdownOpen(isOpen);
    layout.setProviderFieldFocused(isOpen);
  };
  const numberError = !isNumberTouched
    ? undefined
    : !phoneNumber
      ? t`Please enter a phone number.`
      : isValidNumber(phoneNumber, countryCode)
        ? undefined
        : t`Invalid phone number`;
  const submittedProvider = request?.provider ?? "";
  const submittedPhoneNumber = request?.phone_number ?? "";

  const submit = async () => {
    if (isPortingRequestPending || formId === undefined || !provider || isSent.current) return;
    const number = toE164(phoneNumber, countryCode);
    if (!number) {
      toast.error(t`Please enter a valid phone number.`);
      return;
    }
    isSent.current = true;
    try {
      await mutateAsync({ body: { form_id: formId, provider: provider.name, phone_number: number } });
    } catch {
      isSent.current = false;
      toast.error(t`Could not submit transfer request`);
      return;
    }
    if (isMounted.current) goBack();
    toast.success(t`We received your transfer request! Please check your e-mail for updates.`);
  };

  return {
    ...spacing,
    ...layout,
    isPortingRequestPending,
    isReadOnly: submittedProvider !== "" && submittedPhoneNumber !== "",
    submittedProvider,
    submittedPhoneNumber,
    isSubmitting,
    isSubmitDisabled: isDefaultProviderSubmitDisabled({
      canSubmit: numberError === undefined,
      hasComplianceForm: formId !== undefined,
      isPristine: !isNumberTouched && !provider,
      phoneNumber,
      provider,
    }),

    provider,
    isProviderDropdownOpen,
    handleProviderFieldToggle(): void {
      if (!isProviderDropdownOpen) numberFieldRef.current?.blur();
      showDropdown(!isProviderDropdownOpen);
    },
    handleProviderSelect(chosen: Provider): void {
      setProvider(chosen);
      showDropdown(false);
      numberFieldRef.current?.focus();
    },
    handleProviderFieldClose: () => showDropdown(false),

    numberFieldRef,
    numberError,
    shownNumber: formatPhoneAsYouType(phoneNumber, countryCode),
    handleNumberFieldChange(text: string): void {
      setPhoneNumber(text.replace(/\D/g, ""));
      setNumberTouched(true);
    },
    submit: () => void submit(),
  };
}

export type DefaultProviderController = ReturnType<typeof useDefaultProviderController>;
