import { Trans, useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { View } from "react-native";
import { InlineLink } from "#/src/design-system/inline-link";
import { Notice } from "#/src/design-system/notice";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { copyPhoneNumber } from "#/src/features/contacts";
import { unbroken } from "#/src/foundation/phone-numbers/phone-number";
import { ReachableSection } from "../reachable-rows";
import { ActionRow, SettingsPage, SwitchRow } from "../rows";
import { usePhoneNumberController } from "./use-phone-number-controller";

type Controller = ReturnType<typeof usePhoneNumberController>;

interface ForwardingRowProps {
  stored: boolean;
  disabled: boolean;
  onChange: (value: boolean) => void;
}

/** Moves at once, though the setting only follows at the end of the flow that it opens. */
function ForwardingRow({ stored, disabled, onChange }: ForwardingRowProps) {
  const { t } = useLingui();
  const [value, setValue] = useState(stored);
  return (
    <SwitchRow
      title={t`Forward My Calls to Mavu`}
      testID="phone-number-forward-calls"
      showSeparator={false}
      accessibilityLabel={t`Forward my calls to Mavu`}
      accessibilityHint={t`Routes incoming calls through Mavu so they can be captioned`}
      value={value}
      disabled={disabled}
      onValueChange={(next) => {
        setValue(next);
        onChange(next);
      }}
    />
  );
}

const CallForwardingConsentNotice = ({ onPressConsentLink }: { onPressConsentLink: () => void }) => (
  <Notice icon="warning-chat" testID="phone-number-call-forwarding-consent-notice">
    <Text>
      <Trans>
        Call forwarding is available to users who signed the{" "}
        <InlineLink
          testID="phone-number-call-forwarding-consent-notice-link"
          onPress={onPressConsentLink}
          className="underline"
        >
          consent form
        </InlineLink>
        .
      </Trans>
    </Text>
  </Notice>
);

function PhoneNumberSections({ ctrl }: { ctrl: Controller }) {
  const { t } = useLingui();
  const { forwardCallsToMavu, forwardCallsToMavuResetKey } = ctrl;
  const callerIdNumber = unbroken(ctrl.callerIdNumber);
  return (
    <>
      <View className="gap-3">
        <SettingsSection title={t`Incoming calls`} footer={t`Enable this option to caption incoming calls`}>
          <ForwardingRow
            key={`${forwardCallsToMavu}-${forwardCallsToMavuResetKey}`}
            stored={forwardCallsToMavu}
            disabled={ctrl.forwardCallsToMavuDisabled}
            onChange={ctrl.handleForwardCallsToMavuChange}
          />
        </SettingsSection>
        {ctrl.showConsentNotice ? (
          <CallForwardingConsentNotice onPressConsentLink={ctrl.handleConsentLinkPress} />
        ) : null}
      </View>
      <SettingsSection
        title={t`Outgoing calls`}
        footer={
          callerIdNumber
            ? t`When enabled, outgoing calls will be made from ${callerIdNumber} so people can recognize it's you`
            : undefined
        }
      >
        <SwitchRow
          title={t`Caller ID`}
          testID="phone-number-caller-id"
          showSeparator={false}
          accessibilityHint={t`Shows your Mavu number on outgoing calls so people can recognize you`}
          value={ctrl.callerIdEnabled ?? false}
          disabled={ctrl.callerIdEnabled === undefined}
          onValueChange={ctrl.handleCallerIdChange}
        />
      </SettingsSection>
      <ReachableSection
        numbers={ctrl.reachablePhoneNumbers}
        testIDPrefix="phone-number"
        onCopy={({ formattedPhoneNumber }) => void copyPhoneNumber(formattedPhoneNumber)}
      />
    </>
  );
}

function AdvancedSection({ ctrl }: { ctrl: Controller }) {
  const { t } = useLingui();
  return (
    <>
      <SettingsSection title={t`Advanced`}>
        <SettingsRow.Root
          showSeparator={false}
          testID="phone-number-verify-connection"
          onPress={ctrl.handleVerifyConnection}
        >
          <SettingsRow.Content>
            <SettingsRow.Title className="text-brand-strong">{t`Verify My Connection`}</SettingsRow.Title>
          </SettingsRow.Content>
        </SettingsRow.Root>
      </SettingsSection>
      <SettingsSection>
        <ActionRow
          title={t`Blocked Contacts`}
          testID="phone-number-blocked-contacts"
          showSeparator={false}
          hasChevron
          onPress={ctrl.handleBlockedContacts}
        />
      </SettingsSection>
      {ctrl.showSetDefaultProvider ? (
        <SettingsSection>
          <ActionRow
            title={t`Set Mavu as my default IP Relay Provider`}
            testID="phone-number-set-default-provider"
            showSeparator={false}
            hasChevron
            onPress={ctrl.handleSetDefaultProvider}
          />
        </SettingsSection>
      ) : null}
    </>
  );
}

export function PhoneNumberScreen() {
  const ctrl = usePhoneNumberController();
  return (
    <SettingsPage>
      <PhoneNumberSections ctrl={ctrl} />
      <AdvancedSection ctrl={ctrl} />
    </SettingsPage>
  );
}
