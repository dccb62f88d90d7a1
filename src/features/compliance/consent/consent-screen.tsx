/*
 * Renders the text of one consent as a numbered or bulleted list, with the signature's details
 * below it and a menu in the header. The controller picks the form and its signature and supplies
 * the menu's handlers, and the text comes from a lookup by form. The list works without a
 * signature, in which case the lines about signing are left out.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import dayjs from "dayjs";
import utc from "dayjs/plugin/utc";
import { Stack } from "expo-router";
import { View } from "react-native";
import { type ComplianceSignature, type ConsentFormName, FormName } from "#/src/api/compliance-rules";
import { SettingsScrollView } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { typographyDefinitions } from "#/src/design-system/tokens/typography";
import { useFontScale } from "#/src/platform/window";
import { useConsentOptionsMenu } from "./consent-options-menu";
import { getConsentText } from "./consent-text";
import { useConsentController } from "./use-consent-controller";

// Adds `dayjs.utc`, which SignatureLines calls. Without the plugin that function doesn't exist, so
// this runs when the module loads, before anything renders.
dayjs.extend(utc);

const LARGEST_MARKER = 32;
const BULLET_WIDTH = 0.75;
const SIGNED_AT = "MM/DD/YY [at] h:mm A";
const ACCEPTED_ON = "MMMM D, YYYY";

/**
 * Gives all markers of a list the same width, so that the texts beside them line up. The width
 * grows with the user's font scale, but a scale below 1 counts as 1. If the font size were 16, a
 * scale of 1.5 would give 24 for numbers and 18 for bullets; a scale of 3 would give 48, cut to
 * 32, and so 24 for bullets.
 */
const getMarkerWidth = (fontScale: number, isNumbered: boolean): number =>
  Math.min(typographyDefinitions.body2Normal.fontSize * Math.max(fontScale, 1), LARGEST_MARKER) *
  (isNumbered ? 1 : BULLET_WIDTH);

/** When and by whom the consent was signed. The time is shown in UTC, as the backend has recorded it. */
function SignatureLines({ form, signature }: { form: ConsentFormName; signature: ComplianceSignature }) {
  const { signatureName } = signature;
  // Stays in UTC when formatted, so the day can differ from the user's own: 20:30 at five hours
  // behind UTC is shown as 1:30 AM of the next day.
  const signDate = dayjs.utc(signature.signDate);
  // An unreadable date hides the name too, instead of printing "Invalid Date".
  if (!signDate.isValid()) return null;
  // Only IP CTS shows a name and a time of day. Other forms show just the day of acceptance.
  if (form !== FormName.IP_CTS) {
    const acceptedDate = signDate.format(ACCEPTED_ON);
    return (
      <Text variant="footnoteNormal" className="text-neutral-strong">
        <Trans>Accepted on {acceptedDate}</Trans>
      </Text>
    );
  }
  const signedTimestamp = signDate.format(SIGNED_AT);
  return (
    <View className="gap-1">
      {signatureName ? (
        <Text maxFontSize={24} className="text-neutral-strongest">
          <Trans>
            Signed:{" "}
            <Text variant="body2High" maxFontSize={24} className="text-neutral-strongest">
              {signatureName}
            </Text>
          </Trans>
        </Text>
      ) : null}
      <Text variant="footnoteNormal" maxFontSize={18} className="text-neutral-strong">
        <Trans>Date: {signedTimestamp}</Trans>
      </Text>
    </View>
  );
}

interface ConsentBodyProps {
  form: ConsentFormName;
  signature?: ComplianceSignature;
}

function ConsentBody({ form, signature }: ConsentBodyProps) {
  const { t } = useLingui();
  const { heading, items, listStyle } = getConsentText(form);
  const isNumbered = listStyle === "numbered";
  const markerWidth = getMarkerWidth(useFontScale(), isNumbered);
  return (
    <View className="gap-4 rounded-3xl bg-transparent-fills-thick p-5">
      {heading ? (
        <Text variant="ppmoriSubheadingHigh" maxFontSize={24} className="text-neutral-strongest">
          {t(heading)}
        </Text>
      ) : null}
      {items.map(({ key, copy }, index) => (
        <View key={key} className={isNumbered ? "flex-row gap-2 pl-1" : "flex-row gap-2"}>
          <Text
            numberOfLines={1}
            aria-hidden
            className="shrink-0 text-neutral-strong"
            style={{ width: markerWidth }}
          >
            {isNumbered ? `${index + 1}.` : "•"}
          </Text>
          <Text className="flex-1 text-neutral-strong">{t(copy)}</Text>
        </View>
      ))}
      {signature ? <SignatureLines form={form} signature={signature} /> : null}
    </View>
  );
}

/** Shows a signed consent, with a menu to get copies, change the signature or withdraw it. */
export function ConsentScreen() {
  const ctrl = useConsentController();
  const { headerRight } = useConsentOptionsMenu({
    showEditSignature: ctrl.showEditSignature,
    onEmailCopy: ctrl.handleRequestEmailCopy,
    onPaperCopy: ctrl.handleOrderPaperCopy,
    onEditSignature: ctrl.handleEditSignature,
    onWithdrawConsent: ctrl.handleWithdrawConsent,
  });
  // Must come after the hooks above, which have to run in every render. Without a form there is
  // nothing to show, and the controller leaves the screen.
  if (!ctrl.form) return null;
  return (
    <SettingsScrollView contentContainerClassName="px-4 pt-2 pb-8">
      <Stack.Screen options={{ title: ctrl.title, headerRight }} />
      <ConsentBody form={ctrl.form} signature={ctrl.signature} />
    </SettingsScrollView>
  );
}
