import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams } from "expo-router";
import { LiveRegion } from "#/src/design-system/live-region";
import { Text } from "#/src/design-system/text";
import { SUPPORT_MODES, type SupportMode } from "./support-html";
import { SupportPage } from "./support-page";
import { useSupportController } from "./use-support-controller";
import { Waiting } from "./waiting";

const isSupportMode = (mode: string | undefined): mode is SupportMode =>
  (SUPPORT_MODES as readonly (string | undefined)[]).includes(mode);

/** The chat with the support team, over registration as well as over the signed-in app. */
export function SupportScreen() {
  const { t } = useLingui();
  const { mode, text, id } = useLocalSearchParams<{ mode?: string; text?: string; id?: string }>();
  const { html, loading, error } = useSupportController({
    mode: isSupportMode(mode) ? mode : "home",
    text,
    id,
  });
  if (loading) return <Waiting />;
  if (error || !html)
    return (
      <LiveRegion className="flex-1 items-center justify-center px-8">
        <Text variant="body2Normal" className="text-center text-neutral-stronger">
          {t`Unable to load support. Please try again later.`}
        </Text>
      </LiveRegion>
    );
  return <SupportPage html={html} />;
}
