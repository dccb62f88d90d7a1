import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { useAnalytics } from "#/src/analytics/provider";
import { isE911Country } from "#/src/api/compliance-rules";
import { useGetUser, useUserCountryCode } from "#/src/api/queries/user";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { EmergencyAddressSheet, formatEmergencyAddress } from "#/src/features/address";
import { copyPhoneNumber } from "#/src/features/contacts";
import { type ReachablePhoneNumber, useReachablePhoneNumbers } from "../reachable-phone-numbers";
import { ReachableSection } from "../reachable-rows";
import { ActionRow, NavigationRow, SettingsPage } from "../rows";
import { formatDateOfBirth, toDisplayNumber } from "./profile-texts";

function useProfileController() {
  const { t } = useLingui();
  const [emergencyAddressSheetVisible, setEmergencyAddressSheetVisible] = useState(false);
  const user = useGetUser(({ name, email, address, date_of_birth }) => ({
    name,
    email,
    address,
    date_of_birth,
  })).data;
  return {
    name: user?.name || t`Unknown`,
    email: user?.email || t`Unknown email`,
    address: formatEmergencyAddress(user?.address) || t`Unknown address`,
    showEmergencyAddress: isE911Country(useUserCountryCode()),
    reachablePhoneNumbers: useReachablePhoneNumbers(),
    dateOfBirth: formatDateOfBirth(user?.date_of_birth) ?? t`Unknown Birthday`,
    emergencyAddressSheetVisible,
    openEmergencyAddressSheet: () => setEmergencyAddressSheetVisible(true),
    setEmergencyAddressSheetVisible,
  };
}

function useCopyNumber() {
  const analytics = useAnalytics();
  return ({ kind, formattedPhoneNumber }: ReachablePhoneNumber) => {
    analytics.track("ui_element_tapped", {
      screen_name: "profile",
      element_id: `reachable_${kind}_phone_number_copy`,
      element_type: "button",
      element_label: kind === "personal" ? "Your personal phone number" : "Your Mavu phone number",
    });
    void copyPhoneNumber(formattedPhoneNumber);
  };
}

export function ProfileScreen() {
  const { t } = useLingui();
  const ctrl = useProfileController();
  const copyNumber = useCopyNumber();
  return (
    <>
      <SettingsPage>
        <SettingsSection title={t`Name`}>
          <NavigationRow
            title={ctrl.name}
            href={"/profile-name"}
            testID="profile-name"
            showSeparator={false}
          />
        </SettingsSection>
        <SettingsSection title={t`Email`}>
          <NavigationRow
            title={ctrl.email}
            href={"/profile-email"}
            testID="profile-email"
            showSeparator={false}
          />
        </SettingsSection>
        {ctrl.showEmergencyAddress ? (
          <SettingsSection
            title={t`Address`}
            footer={t`In case of an emergency, we will relay this address to the nearest emergency center.`}
          >
            <ActionRow
              title={ctrl.address}
              testID="profile-address"
              showSeparator={false}
              hasChevron
              onPress={ctrl.openEmergencyAddressSheet}
            />
          </SettingsSection>
        ) : null}
        <ReachableSection
          numbers={ctrl.reachablePhoneNumbers.map(({ kind, formattedPhoneNumber }) => ({
            kind,
            formattedPhoneNumber: toDisplayNumber(formattedPhoneNumber),
          }))}
          testIDPrefix="profile"
          onCopy={copyNumber}
        />
        <SettingsSection
          title={t`Date of Birth`}
          footer={t`Contact support to edit Mavu number, birthday, or social security number.`}
        >
          <SettingsRow.Root showSeparator={false} testID="profile-date-of-birth">
            <SettingsRow.Content>
              <SettingsRow.Title>{ctrl.dateOfBirth}</SettingsRow.Title>
            </SettingsRow.Content>
          </SettingsRow.Root>
        </SettingsSection>
        <SettingsSection>
          <SettingsRow.Link
            href={"/delete-account/feedback"}
            showSeparator={false}
            testID="profile-delete-account"
          >
            <SettingsRow.Content>
              <SettingsRow.Title className="text-center text-danger-stronger">
                {t`Delete my account`}
              </SettingsRow.Title>
            </SettingsRow.Content>
          </SettingsRow.Link>
        </SettingsSection>
      </SettingsPage>
      <EmergencyAddressSheet
        visible={ctrl.emergencyAddressSheetVisible}
        onVisibleChange={ctrl.setEmergencyAddressSheetVisible}
      />
    </>
  );
}
