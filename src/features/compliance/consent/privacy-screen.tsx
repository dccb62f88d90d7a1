/*
 * Builds the list of legal documents: two web pages that are there for everybody, then tiles that
 * depend on the user. The controller combines signatures, settings, service type, country and
 * porting request into flags, and the screen turns each flag into a section. Pressing a consent
 * tile leads to the signed consent or to the signing flow, by the same check that chooses the
 * tile's look.
 */
import { useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import type { ReactNode } from "react";
import { type ConsentFormName, FormName, isFccCountry } from "#/src/api/compliance-rules";
import { ServiceType } from "#/src/api/enums";
import { useComplianceSignatures, usePortingRequest } from "#/src/api/queries/compliance";
import { useSettings } from "#/src/api/queries/settings";
import { useGetUserServiceType, useUserCountryCode } from "#/src/api/queries/user";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { SettingsRow, SettingsScrollView, SettingsSection } from "#/src/design-system/settings-rows";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { getChangeServiceTargetForm } from "../service-type";

/**
 * Other service types have no entry. The lookup then gives undefined, which matches no form, so
 * such a user sees only consents that are already signed.
 */
const SERVICE_FORMS: Partial<Record<string, ConsentFormName>> = {
  [ServiceType.IP_CTS]: FormName.IP_CTS,
  [ServiceType.IP_RELAY]: FormName.IP_RELAY,
};

/** Lists all signed consents, and an unsigned one only if the law requires it for the service in use. */
function usePrivacyController() {
  const router = useRouter();
  const signatures = useComplianceSignatures().data;
  const preference = useSettings((settings) => settings.communication_preference).data;
  const serviceType = useGetUserServiceType().data;
  const isFcc = isFccCountry(useUserCountryCode());
  // The tile for the letter waits until this request has loaded, and needs both a provider and a
  // phone number in it.
  const { data: request, isPending } = usePortingRequest();

  // The preference from the settings wins over the service type, which counts only while no
  // preference is set or loaded.
  const currentForm = preference
    ? getChangeServiceTargetForm(preference)
    : serviceType && SERVICE_FORMS[serviceType];
  // A list that hasn't loaded, a form without an entry and an entry that isn't signed all count as
  // unsigned.
  const isSigned = (form: ConsentFormName) => signatures?.[form]?.signed === true;
  // A signed form is shown in any country, even if the user now has another service. With IP Relay
  // signed and IP CTS as the current form, a user in an FCC country sees both tiles, and a user
  // elsewhere sees only IP Relay.
  const shows = (form: ConsentFormName) => isSigned(form) || (isFcc && currentForm === form);

  return {
    ipCtsSigned: isSigned(FormName.IP_CTS),
    ipRelaySigned: isSigned(FormName.IP_RELAY),
    showIpCtsConsentTile: shows(FormName.IP_CTS),
    showIpRelayTermsTile: shows(FormName.IP_RELAY),
    showLetterOfAuthorizationTile: !isPending && Boolean(request?.provider && request.phone_number),
    // The two routes name their parameter differently: the consent screen reads `form`, while the
    // signing flow gets `targetForm`.
    handleConsentPress: (form: ConsentFormName) =>
      router.navigate(
        isSigned(form)
          ? { pathname: "/settings/consent", params: { form } }
          : { pathname: "/compliance/sign-content", params: { targetForm: form } },
      ),
    handleLetterOfAuthorizationPress: () => router.navigate("/(app)/(tabs)/settings/default-provider"),
  };
}

/**
 * `end` is required because it tells the user where a press leads: an icon for a page outside, or
 * a chevron for a screen of the app.
 */
interface DocumentRowProps {
  title: string;
  testID: string;
  onPress: () => void;
  showSeparator?: boolean;
  icon?: ReactNode;
  end: ReactNode;
}

/**
 * What isn't named here, which is `testID` and `onPress`, goes on to the row's root unchanged.
 */
const DocumentRow = ({ title, icon, end, showSeparator = false, ...row }: DocumentRowProps) => (
  <SettingsRow.Root {...row} showSeparator={showSeparator}>
    {icon}
    <SettingsRow.Content>
      <SettingsRow.Title>{title}</SettingsRow.Title>
    </SettingsRow.Content>
    {end}
  </SettingsRow.Root>
);

const OpensOutside = () => (
  <MavuIcon name="open-in-new" size={18} maxDimensions={24} className="text-icon-neutral-weak" />
);

interface ConsentTileProps {
  signed: boolean;
  icon: MavuIconName;
  /** The row's texts: `view` for a signed consent, `complete` for one that has yet to be signed. */
  view: { title: string; testID: string };
  complete: { title: string; testID: string };
  onPress: () => void;
}

/**
 * An unsigned consent differs in three ways: it takes its texts from `complete`, shows a warning
 * icon instead of the given one, and has a footer that asks for the certification. The caller's
 * `onPress` is the same for both and has to tell them apart itself.
 */
function ConsentTile({ signed, icon, view, complete, onPress }: ConsentTileProps) {
  const { t } = useLingui();
  const footer = t`Mavu is now certified by the FCC. Please complete a self certification to keep using Mavu.`;
  return (
    <SettingsSection footer={signed ? undefined : footer}>
      <DocumentRow
        {...(signed ? view : complete)}
        onPress={onPress}
        icon={
          signed ? (
            <SettingsRow.Icon name={icon} />
          ) : (
            <SettingsRow.Icon name="warning-chat" className="text-danger-strong" />
          )
        }
        end={<SettingsRow.Chevron />}
      />
    </SettingsSection>
  );
}

/** The user's legal documents. */
export function PrivacyScreen() {
  const { t } = useLingui();
  const ctrl = usePrivacyController();
  return (
    <SettingsScrollView contentContainerClassName="gap-6 px-4 pt-2 pb-8">
      <SettingsSection>
        <DocumentRow
          title={t`Terms and Conditions`}
          testID="privacy-terms-and-conditions"
          onPress={() => openWebView(EXTERNAL_URLS.termsOfService, { title: t`Terms and Conditions` })}
          end={<OpensOutside />}
        />
        <DocumentRow
          title={t`Privacy Policy`}
          testID="privacy-privacy-policy"
          showSeparator
          onPress={() => openWebView(EXTERNAL_URLS.privacyPolicy, { title: t`Privacy Policy` })}
          end={<OpensOutside />}
        />
      </SettingsSection>
      {ctrl.showIpCtsConsentTile ? (
        <ConsentTile
          signed={ctrl.ipCtsSigned}
          icon="consent"
          view={{ title: t`IP CTS Consent`, testID: "privacy-view-ip-cts-certification" }}
          complete={{
            title: t`Complete IP CTS Certification`,
            testID: "privacy-complete-ip-cts-certification",
          }}
          onPress={() => ctrl.handleConsentPress(FormName.IP_CTS)}
        />
      ) : null}
      {ctrl.showIpRelayTermsTile ? (
        <ConsentTile
          signed={ctrl.ipRelaySigned}
          icon="document"
          view={{ title: t`IP Relay Terms`, testID: "privacy-view-ip-relay-certification" }}
          complete={{ title: t`Accept IP Relay Terms`, testID: "privacy-complete-ip-relay-certification" }}
          onPress={() => ctrl.handleConsentPress(FormName.IP_RELAY)}
        />
      ) : null}
      {ctrl.showLetterOfAuthorizationTile ? (
        <SettingsSection>
          <DocumentRow
            title={t`Letter of Authorization to Change My Default Provider`}
            testID="privacy-letter-of-authorization"
            onPress={ctrl.handleLetterOfAuthorizationPress}
            icon={<SettingsRow.Icon name="document" />}
            end={<SettingsRow.Chevron />}
          />
        </SettingsSection>
      ) : null}
    </SettingsScrollView>
  );
}
