import { t } from "@lingui/core/macro";
import { useLocalSearchParams, useNavigation, useRouter } from "expo-router";
import { usePreventRemove } from "expo-router/react-navigation";
import { useEffect, useRef, useState } from "react";
import type { TextInput } from "react-native";
import { usePatchSettings, useSettings } from "#/src/api/queries/settings";
import { getUserFromCache } from "#/src/api/queries/user";
import { Alert } from "#/src/design-system/alert";
import { useDeferredInputFocus } from "#/src/design-system/focus";
import { useScreenArrived } from "#/src/design-system/screen-arrival";
import { useFontScale } from "#/src/platform/window";
import { getDefaultGreeting, MAX_VOICEMAIL_LENGTH, validateGreeting } from "./greeting";
import { forgetUnsavedGreeting, getUnsavedGreeting, keepUnsavedGreeting } from "./unsaved-greeting";

/** From this font scale on, the keyboard doesn't open by itself: it would leave no room to read the greeting. */
const AUTO_FOCUS_FONT_SCALE = 1.9;

/** Saves the greeting without waiting for the answer, which comes after the screen is closed. */
function useGreetingSaving() {
  const { mutateAsync: patchSettings } = usePatchSettings();
  return function save(text: string): void {
    const userId = getUserFromCache()?.id;
    patchSettings({ body: { voicemail_greeting: text } }).catch(() => {
      // After a change of user, the unsaved greeting is dropped.
      if (getUserFromCache()?.id === userId) keepUnsavedGreeting(text, () => save(text));
    });
  };
}

export function useVoicemailGreetingController() {
  const router = useRouter();
  const navigation = useNavigation();
  const { isModal } = useLocalSearchParams();
  const isModalPresentation = isModal === "true";
  const save = useGreetingSaving();

  const [defaultGreeting] = useState(getDefaultGreeting);
  const { data: savedGreeting, isLoadingError } = useSettings(({ voicemail_greeting: saved }) =>
    saved?.trim() ? saved : defaultGreeting,
  );
  const reference = savedGreeting ?? defaultGreeting;
  // Undefined until the user types; the field then shows the saved greeting.
  const [draft, setDraft] = useState(getUnsavedGreeting);
  useEffect(forgetUnsavedGreeting, []);
  const greetingText = draft ?? reference;
  const errors = draft === undefined ? undefined : validateGreeting(draft);
  const hasChanges = greetingText !== reference;
  const canSave = hasChanges && !errors && greetingText.trim() !== "";

  const [isLeaving, setIsLeaving] = useState(false);
  const mayLeave = useRef(false);
  const leaveBy = (leave: () => void) => {
    mayLeave.current = true;
    setIsLeaving(true);
    leave();
  };

  usePreventRemove(hasChanges, ({ data: { action } }) => {
    const goOn = () => navigation.dispatch(action);
    if (mayLeave.current) {
      goOn();
      return;
    }
    const cancel = { text: t`Cancel`, style: "cancel" } as const;
    const discard = { text: t`Discard`, onPress: () => leaveBy(goOn) };
    if (canSave) {
      Alert.alert(t`Save your new greeting?`, t`Your changes will be lost if you don't save them.`, [
        cancel,
        { ...discard, style: "destructive" },
        {
          text: t`Save`,
          onPress() {
            save(greetingText);
            leaveBy(goOn);
          },
        },
      ]);
      return;
    }
    const reason = errors
      ? t`Your greeting has errors and can't be saved.`
      : t`Your greeting can't be empty.`;
    Alert.alert(t`Discard changes?`, reason, [cancel, { ...discard, style: "default" }]);
  });

  const greetingInputRef = useRef<TextInput>(null);
  const shouldAutoFocusGreeting = useFontScale() < AUTO_FOCUS_FONT_SCALE;
  const hasArrived = useScreenArrived();
  useDeferredInputFocus(greetingInputRef, {
    enabled: shouldAutoFocusGreeting && (isModalPresentation || hasArrived),
  });

  return {
    canSave,
    greetingInputRef,
    greetingText,
    hasChanges,
    isUnknown: isLoadingError,
    hasUnsupportedSymbols: errors?.hasUnsupportedSymbols ?? false,
    isOverLimit: errors?.isOverLimit ?? false,
    isLeaving,
    isModalPresentation,
    maxLengthLabel: MAX_VOICEMAIL_LENGTH.toLocaleString(),
    shouldAutoFocusGreeting,
    setGreetingText: setDraft,
    handleClose: () => router.back(),
    handleReset: () => setDraft(undefined),
    handleSave(): void {
      save(greetingText);
      leaveBy(() => router.back());
    },
  };
}
