import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { SectionTitle } from "../animated-details-layout/section-title";
import type { ContactCallHistoryCall } from "./calls";
import { ContactCallHistoryRow } from "./contact-call-history-row";

const COMPACT_LENGTH = 3;

interface ContactCallHistoryProps {
  calls: readonly ContactCallHistoryCall[];
  /** Shows only the first few calls under a heading, with a button for all. */
  compact?: boolean;
  onShowAllPress?: () => void;
  onTranscriptPress?: (callId: string) => void;
  testID?: string;
}

export function ContactCallHistory({
  calls,
  compact = false,
  onShowAllPress,
  onTranscriptPress,
  testID = "call-history",
}: ContactCallHistoryProps) {
  const { t } = useLingui();
  if (calls.length === 0) return null;
  const shown = compact ? calls.slice(0, COMPACT_LENGTH) : calls;
  return (
    <View testID={testID} className="gap-2">
      {compact ? <SectionTitle>{t`Call History`}</SectionTitle> : null}
      <View className="overflow-hidden rounded-3xl bg-neutral-strong">
        {shown.map((call, index) => (
          <ContactCallHistoryRow
            key={call.id}
            call={call}
            isFirst={index === 0}
            onTranscriptPress={onTranscriptPress}
            testID={`${testID}-row-${call.id}`}
          />
        ))}
        {shown.length < calls.length ? (
          <Pressable
            testID={`${testID}-show-all`}
            role="button"
            onPress={onShowAllPress}
            className="min-h-12 flex-row items-center gap-1 border-neutral-weaker border-t px-4 active:bg-neutral-weak"
          >
            <Text variant="body2High" className="text-brand-strong">{t`Show all`}</Text>
            <MavuIcon name="chevron-right" size={20} className="text-icon-brand-strong" />
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}
