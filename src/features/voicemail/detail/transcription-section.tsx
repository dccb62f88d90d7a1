/*
 * Shows the state of a voicemail's transcription: a skeleton, the text, a short notice, or an
 * error with a way out. `TranscriptionSection` sorts the states first: "new" shows nothing, the
 * two errors replace heading and body, and the rest go to `TranscriptionBody`. The state arrives
 * ready-made as a prop, and the callbacks serve only the errors.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { Image } from "expo-image";
import { View } from "react-native";
import warningIcon from "#/assets/images/warning-icon.png";
import { InlineLink } from "#/src/design-system/inline-link";
import { LiveRegion } from "#/src/design-system/live-region";
import { Text } from "#/src/design-system/text";
import type { VoicemailTranscriptionState } from "./transcription-state";

/**
 * The variant decides which callback is used: "error" links to support, "network_error" offers
 * another try.
 */
interface TranscriptionErrorProps {
  variant: "error" | "network_error";
  /**
   * Without it, the network error is shown with no link.
   */
  onRetry?: () => void;
  onContactSupport: () => void;
}

const TranscriptionError = ({ variant, onRetry, onContactSupport }: TranscriptionErrorProps) => (
  <LiveRegion isUrgent testID="transcription::error" className="items-center gap-4">
    <Image source={warningIcon} aria-hidden style={{ width: 114, height: 54 }} />
    <Text variant="body1Normal" className="text-center text-neutral-strong">
      {variant === "error" ? (
        <Trans>
          Whoops! Looks like we have a{"\n"} captioning issue. Please try again{"\n"} in a bit or{" "}
          <InlineLink variant="body1Normal" onPress={onContactSupport} className="text-brand-strong">
            Contact support
          </InlineLink>
        </Trans>
      ) : (
        <>
          <Trans>Unable to transcribe message.</Trans>{" "}
          {onRetry ? (
            <InlineLink
              variant="body1Normal"
              accessibilityRole="button"
              role="button"
              onPress={onRetry}
              className="text-brand-strong"
            >
              <Trans>Try again</Trans>
            </InlineLink>
          ) : null}
        </>
      )}
    </Text>
  </LiveRegion>
);

/**
 * Pairs of key and width. The last line is shorter, like the end of a paragraph.
 */
const SKELETON_LINES = [
  ["line-1", "100%"],
  ["line-2", "100%"],
  ["line-3", "100%"],
  ["line-4", "60%"],
] as const;

const TranscriptionSkeleton = () => (
  <View testID="transcription::loading" className="gap-2">
    {SKELETON_LINES.map(([key, width]) => (
      <View key={key} className="h-5 rounded-lg bg-neutral-weak opacity-60" style={{ width }} />
    ))}
  </View>
);

interface TranscriptionSectionProps {
  status: VoicemailTranscriptionState;
  text?: string;
  onRetry: () => void;
  onContactSupport: () => void;
}

function TranscriptionBody({ status, text }: Pick<TranscriptionSectionProps, "status" | "text">) {
  const { t } = useLingui();
  if (status === "loading") return <TranscriptionSkeleton />;
  // A success with an empty or missing text falls through to the notice below instead of leaving a
  // blank space.
  if (status === "success" && text)
    return (
      <Text variant="body1Normal" selectable testID="transcription::text" className="text-neutral-strongest">
        {text}
      </Text>
    );
  // Whatever is left, apart from "too_short", reads as no speech. The errors must be caught
  // before, as they are in `TranscriptionSection`, or they would be reported as silence.
  return (
    <Text variant="body1Normal" testID="transcription::empty" className="text-neutral-strong">
      {status === "too_short" ? t`Message too short to transcribe.` : t`No speech detected.`}
    </Text>
  );
}

/**
 * The rest, `on`, holds the two callbacks and is handed to the error as it is.
 */
export function TranscriptionSection({ status, text, ...on }: TranscriptionSectionProps) {
  if (status === "new") return null;
  return (
    <LiveRegion className="mt-8 gap-3">
      {status === "error" || status === "network_error" ? (
        <TranscriptionError variant={status} {...on} />
      ) : (
        <>
          <Text variant="subheadingHigh" accessibilityRole="header" className="text-neutral-strongest">
            <Trans>Transcription</Trans>
          </Text>
          <TranscriptionBody status={status} text={text} />
        </>
      )}
    </LiveRegion>
  );
}
