import { useLingui } from "@lingui/react/macro";
import { Switch } from "#/src/design-system/switch";
import { useCallRelayContext } from "../../screen/controller/call-relay-context";
import { useCallCaptions } from "../../screen/controller/use-call-captions";
import { CallMoreOptionsSheetContent } from "../sheet-content";

const { Row, Section } = CallMoreOptionsSheetContent;

export function CallMoreOptionsSpeechSection() {
  const { t } = useLingui();
  const { captionsEnabled } = useCallRelayContext();
  const { toggleCC } = useCallCaptions();
  return (
    <Section>
      <Row>
        <Row.Leading>
          <Row.Label aria-hidden>{t`Enable captions`}</Row.Label>
        </Row.Leading>
        <Row.Trailing>
          <Switch
            value={captionsEnabled}
            onValueChange={() => void toggleCC()}
            accessibilityLabel={t`Enable captions`}
            accessibilityHint={t`Toggles captions for this call`}
          />
        </Row.Trailing>
      </Row>
    </Section>
  );
}
