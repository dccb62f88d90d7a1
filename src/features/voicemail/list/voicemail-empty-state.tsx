import { useLingui } from "@lingui/react/macro";
import { UnfilledList } from "#/src/design-system/unfilled-list";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const NAME = "voicemail-empty-state";

function useBottomInset(contentInset = 0): number {
  const { bottom: liveBottomInset } = useInsets();
  const fallbackBottomInset = getInitialInsets()?.bottom;
  return getNativeTabsBottomInset({ liveBottomInset, fallbackBottomInset }) + contentInset;
}

interface VoicemailEmptyStateProps {
  bottomContentInset?: number;
  onCustomizeGreeting: () => void;
}

export function VoicemailEmptyState({ bottomContentInset, onCustomizeGreeting }: VoicemailEmptyStateProps) {
  const { t } = useLingui();
  return (
    <UnfilledList
      name={NAME}
      title={t`No Voicemails Yet`}
      text={t`Here you'll see all your voicemail messages.`}
      bottomInset={useBottomInset(bottomContentInset)}
      action={{ label: t`Customize your greeting`, onPress: onCustomizeGreeting }}
    />
  );
}

interface VoicemailsUnavailableProps {
  bottomContentInset?: number;
  isRetrying: boolean;
  onRetry: () => void;
}

/** Shown if the voicemails couldn't be loaded, as opposed to an empty list. */
export function VoicemailsUnavailable({
  bottomContentInset,
  isRetrying,
  onRetry,
}: VoicemailsUnavailableProps) {
  const { t } = useLingui();
  return (
    <UnfilledList
      name={NAME}
      title={t`Couldn't load your voicemails`}
      text={t`Please check your connection and try again.`}
      bottomInset={useBottomInset(bottomContentInset)}
      action={{ label: t`Try again`, loading: isRetrying, onPress: onRetry }}
    />
  );
}
