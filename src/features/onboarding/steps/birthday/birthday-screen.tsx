import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { isFccCountry } from "#/src/api/compliance-rules";
import { InlineLink } from "#/src/design-system/inline-link";
import { Notice } from "#/src/design-system/notice";
import { Text } from "#/src/design-system/text";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { useFontScale } from "#/src/platform/window";
import { OnboardingScreen } from "../../kit";
import { getOnboardingScreenSubtitleTextProps } from "../../kit/typography";
import { BIRTHDAY_FORMAT } from "../../machine/birthday";
import { useSend, useSnapshot } from "../../machine/flow";
import { useOnboardingTrust } from "../../trust/trust-exit";
import { OnboardingTrustExitModal } from "../../trust/trust-exit-modal";
import { FieldWithNote } from "../field-with-note";
import { TextEntry, useTextSave } from "../text-entry";
import { useBirthdayField } from "./use-birthday-field";
import { validateBirthday } from "./validate-birthday";

/** Converts "MM/DD/YYYY" to the server's "YYYY-MM-DD". */
function toServerDate(birthday: string): string {
  const [month, day, year] = birthday.split("/");
  return `${year}-${month}-${day}`;
}

function FccReason() {
  const { t } = useLingui();
  const learnMore = () =>
    openWebView(EXTERNAL_URLS.personalInformationCompliance, { title: t`FCC regulations` });
  const text = {
    variant: "ppmoriBody2Normal",
    ...getOnboardingScreenSubtitleTextProps({ fontScale: useFontScale() }),
  } as const;
  return (
    <Text {...text} className="text-neutral-strong">
      <Trans>
        We request your date of birth to comply with FCC regulations.{" "}
        <InlineLink {...text} onPress={learnMore} className="text-neutral-strongest underline">
          Learn more
        </InlineLink>
      </Trans>
    </Text>
  );
}

export function BirthdayScreen() {
  const { t } = useLingui();
  const { known, isFcc } = useSnapshot(({ context }) => ({
    known: context.birthdayDraft || context.birthday,
    isFcc: isFccCountry(context.countryCode),
  }));
  const { text: birthday, selection, edit, select } = useBirthdayField(known);
  const { entry, clearErrors, save } = useTextSave("birthday", validateBirthday);
  const { modalVisible, onBack, onContinueRegistration, onAcknowledgeExit, onSupport } =
    useOnboardingTrust("dob");
  const sendDraft = useSend("UPDATE.birthday");
  const sendBirthday = useSend("SUBMIT.birthday");

  return (
    <>
      <OnboardingScreen
        title={t`What's your date of birth?`}
        subtitle={isFcc ? <FccReason /> : undefined}
        bodyOffset="inputAnchor"
        fillBody
        keyboardAwareBody
        dropSubtitleWhenKeyboardOpen
        onBack={onBack}
        testID="onboarding.birthday"
      >
        <FieldWithNote
          note={
            <Notice type="floating" icon="lock" className="mt-6" testID="onboarding.birthday.safety">
              {t`Your information stays encrypted and secure at the highest standards.`}
            </Notice>
          }
        >
          <View testID="onboarding.birthday.field-stack">
            <TextEntry
              {...entry}
              value={birthday}
              onChangeText={(typed) => {
                sendDraft({ value: edit(typed) });
                clearErrors();
              }}
              onSubmit={() =>
                save(birthday, { dob: toServerDate(birthday) }, () => sendBirthday({ birthday }))
              }
              selection={selection}
              onSelectionChange={({ nativeEvent }) => select(nativeEvent.selection)}
              maxLength={BIRTHDAY_FORMAT.length}
              keyboardType="number-pad"
              inputMode="numeric"
              placeholder={t`MM/DD/YYYY`}
              accessibilityLabel={t`Date of birth`}
              accessibilityHint={t`Enter month, day, and year`}
              testID="onboarding.birthday"
            />
          </View>
        </FieldWithNote>
      </OnboardingScreen>
      <OnboardingTrustExitModal
        visible={modalVisible}
        onContinue={onContinueRegistration}
        onAcknowledgeExit={onAcknowledgeExit}
        onSupport={onSupport}
      />
    </>
  );
}
