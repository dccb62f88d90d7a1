import { useLingui } from "@lingui/react/macro";
import { useEffect, useRef, useState } from "react";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { useAuthMigrationSettledStore } from "#/src/services/auth/migration-settled";
import { markQuendoIsNowMavuModalSeen, shouldShowQuendoIsNowMavuModal } from "./former-install";
import { RebrandPromotionModal } from "./rebrand-promotion-modal";

/** Tells users of the app under its former name about the new one, once their former session was looked for. */
export function RebrandPromotionHost() {
  const { t } = useLingui();
  const settled = useAuthMigrationSettledStore((state) => state.settled);
  const [visible, setVisible] = useState(false);
  const hasChecked = useRef(false);

  useEffect(() => {
    if (!settled || hasChecked.current) return;
    hasChecked.current = true;
    shouldShowQuendoIsNowMavuModal().then(setVisible, () => {});
  }, [settled]);

  const dismiss = () => {
    markQuendoIsNowMavuModalSeen();
    setVisible(false);
  };

  return (
    <RebrandPromotionModal
      visible={visible}
      onPrimaryPress={dismiss}
      onLearnMorePress={() => {
        dismiss();
        openWebView(EXTERNAL_URLS.quendoBecomingMavu, { title: t`Learn more` });
      }}
    />
  );
}
