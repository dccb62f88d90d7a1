import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { findCallLanguageLabel } from "../../languages";
import { LinkRow } from "../link-row";
import { CallMoreOptionsSheetContent } from "../sheet-content";
import { useMoreOptionsTypographyStyles } from "../text-styles";
import { useCurrentCallLanguage } from "../use-current-call-language";
import { CallMoreOptionsFontSizeSection } from "./font-size-section";
import { CallMoreOptionsSpeechSection } from "./speech-section";

function CurrentLanguage() {
  const { languageRow } = useMoreOptionsTypographyStyles();
  const language = useCurrentCallLanguage();
  return (
    <Text
      variant="footnoteHigh"
      allowFontScaling={false}
      className="max-w-[150px] text-right text-brand-strong"
      style={languageRow}
    >
      {(language && findCallLanguageLabel(language)) || "English (US)"}
    </Text>
  );
}

export function CallMoreOptionsMainRoute() {
  const { t } = useLingui();
  return (
    <View className="gap-3">
      <CallMoreOptionsFontSizeSection />
      <CallMoreOptionsSpeechSection />
      <CallMoreOptionsSheetContent.Section>
        <LinkRow
          icon="phone-add"
          label={t`Add participant`}
          accessibilityHint={t`Shows add participant options`}
          route="add-participant"
        />
        <LinkRow
          icon="translate"
          label={t`Call language`}
          accessibilityHint={t`Shows call language options`}
          route="call-language"
        >
          <CurrentLanguage />
        </LinkRow>
      </CallMoreOptionsSheetContent.Section>
    </View>
  );
}
