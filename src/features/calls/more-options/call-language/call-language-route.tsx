import { t } from "@lingui/core/macro";
import { useGetUser } from "#/src/api/queries/user";
import { toast } from "#/src/design-system/toast";
import { callActions, useCallStore } from "../../engine/store";
import type { CallLanguageTarget } from "../../engine/types";
import { clearLanguageChangePrompt } from "../../events/language-prompts";
import { findCallLanguageLabel, toCallLanguageValue } from "../../languages";
import { useCallLanguageContext } from "../../screen/controller/call-language-context";
import { useCallMoreOptionsSheet } from "../sheet-context";
import { useCurrentCallLanguage } from "../use-current-call-language";
import { CallLanguageList } from "./language-list";

export function CallMoreOptionsCallLanguageRoute() {
  const current = useCurrentCallLanguage();
  const selected = current && toCallLanguageValue(current);
  const localUserId = useGetUser((user) => user.id).data ?? "";
  const { changeLanguage } = useCallLanguageContext();
  const { navigate } = useCallMoreOptionsSheet();

  async function finalizeLanguageChange(target: CallLanguageTarget): Promise<void> {
    const callId = useCallStore.getState().activeCallId;
    const fallbackCurrentLanguageName = selected && findCallLanguageLabel(selected);
    const result = await changeLanguage(target, { fallbackCurrentLanguageName });
    if (result === "applied" && callId !== null) {
      callActions.dropUncertainCaptions(callId, localUserId);
      clearLanguageChangePrompt(callId);
    }
    if (result === "failed" && callId === useCallStore.getState().activeCallId) {
      const targetLanguageLabel = target.name;
      toast.error(t`Couldn't switch to ${targetLanguageLabel}. Please try again.`);
      navigate("call-language");
    }
  }

  const select = (value: string) => {
    const name = findCallLanguageLabel(value);
    if (value === selected || name === undefined) return;
    // The call's screen shows whether the change succeeds.
    void finalizeLanguageChange({ id: value, name });
    navigate("main");
  };

  return <CallLanguageList selected={selected} onSelect={select} />;
}
