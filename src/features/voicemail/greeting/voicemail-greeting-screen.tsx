import { Trans, useLingui } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { useHeaderHeight } from "expo-router/react-navigation";
import { useState } from "react";
import { View } from "react-native";
import { CloseButton } from "#/src/design-system/close-button";
import { HeaderTitleText, IS_IOS_26_PLUS } from "#/src/design-system/header";
import { MavuIcon } from "#/src/design-system/icon";
import { LiveRegion } from "#/src/design-system/live-region";
import { Pressable } from "#/src/design-system/pressable";
import { Text, useCappedTextStyle } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { VoicemailGreetingInput } from "./greeting-input";
import { useVoicemailGreetingController } from "./use-voicemail-greeting-controller";

type Controller = ReturnType<typeof useVoicemailGreetingController>;

const FOOTNOTE = { fontSize: 13, lineHeight: 16 };

const SaveButton = ({ onPress }: { onPress: () => void }) => (
  <Pressable
    role="button"
    hitSlop={8}
    onPress={onPress}
    className="min-h-11 justify-center px-1 active:opacity-60"
  >
    <Text variant="ppmoriBody2High" maxFontSize={20} className="text-brand-strong">
      <Trans>Save</Trans>
    </Text>
  </Pressable>
);

function GreetingHeader({
  canSave,
  isModalPresentation,
  handleClose,
  handleSave,
}: Pick<Controller, "canSave" | "isModalPresentation" | "handleClose" | "handleSave">) {
  const { t } = useLingui();
  const { background, text } = useTheme().tokens.colors;
  const common = {
    headerBackVisible: IS_IOS_26_PLUS,
    headerRight: canSave ? () => <SaveButton onPress={handleSave} /> : undefined,
  };
  if (!isModalPresentation) return <Stack.Screen options={common} />;
  return (
    <Stack.Screen
      options={{
        ...common,
        title: t`Voicemail Greeting`,
        headerTitle: HeaderTitleText,
        headerTitleAlign: "center",
        headerTransparent: false,
        headerStyle: { backgroundColor: background.beige.weakest },
        headerShadowVisible: false,
        headerBackButtonDisplayMode: "minimal",
        headerTintColor: text.brand.strong,
        headerLeft: () => <CloseButton onPress={handleClose} />,
      }}
    />
  );
}

function Hint({ isError = false, children }: { isError?: boolean; children: string }) {
  const style = useCappedTextStyle({ ...FOOTNOTE, maxFontSize: 16 });
  return (
    <View className="flex-row items-start gap-2">
      <MavuIcon
        name={isError ? "toast-info" : "asterisk"}
        size={16}
        maxDimensions={20}
        className={isError ? "text-icon-danger-strong" : "text-icon-neutral-strong"}
      />
      <Text
        variant="footnoteNormal"
        allowFontScaling={false}
        className={isError ? "flex-1 text-danger-stronger" : "flex-1 text-neutral-strong"}
        style={style}
      >
        {children}
      </Text>
    </View>
  );
}

const Fault = ({ children }: { children: string }) => (
  <LiveRegion isUrgent>
    <Hint isError>{children}</Hint>
  </LiveRegion>
);

/** Lets the user edit the greeting that callers hear before they leave a message. */
export function VoicemailGreetingScreen() {
  const { t } = useLingui();
  const greeting = useVoicemailGreetingController();
  const { greetingText, isModalPresentation, maxLengthLabel: maxLength } = greeting;
  const headerHeight = useHeaderHeight();
  const placeholderColor = useTheme().tokens.colors.text.neutral.weak;
  const noteStyle = useCappedTextStyle({ ...FOOTNOTE, maxFontSize: 20 });
  // While the user touches the field, its text scrolls and not the page.
  const [isTouchingInput, setIsTouchingInput] = useState(false);
  const release = () => setIsTouchingInput(false);

  return (
    <>
      {greeting.isLeaving ? null : <GreetingHeader {...greeting} />}
      <KeyboardAwareScrollView
        bottomOffset={32}
        scrollEnabled={!isTouchingInput}
        keyboardShouldPersistTaps="handled"
        className="flex-1 bg-beige-weakest"
        contentContainerClassName="gap-3 px-5 pb-8"
        contentContainerStyle={{ paddingTop: 16 + (isModalPresentation ? 0 : headerHeight) }}
      >
        <View className="min-h-11 flex-row items-center justify-between gap-3">
          <Text variant="ppmoriSubheadingHigh" maxFontSize={20} className="text-neutral-strongest">
            <Trans>Greeting Message</Trans>
          </Text>
          {greeting.hasChanges ? (
            <Pressable
              role="button"
              accessibilityLabel={t`Reset greeting message`}
              accessibilityHint={t`Resets greeting message to default state`}
              hitSlop={8}
              onPress={greeting.handleReset}
              className="min-h-11 justify-center active:opacity-60"
            >
              <Text variant="body2High" maxFontSize={24} className="text-brand-strong">
                <Trans>Reset</Trans>
              </Text>
            </Pressable>
          ) : null}
        </View>
        <VoicemailGreetingInput
          ref={greeting.greetingInputRef}
          value={greetingText}
          onChangeText={greeting.setGreetingText}
          accessibilityLabel={t`Voicemail greeting message`}
          accessibilityHint={t`Enter your custom voicemail greeting`}
          placeholder={t`Enter your greeting...`}
          placeholderTextColor={placeholderColor}
          resetScrollToTopOnMount={!greeting.shouldAutoFocusGreeting}
          onTouchStart={() => setIsTouchingInput(true)}
          onTouchEnd={release}
          onTouchCancel={release}
          onBlur={release}
          onFocus={release}
        />
        <Text
          variant="footnoteNormal"
          allowFontScaling={false}
          className="text-neutral-strong"
          style={noteStyle}
        >
          <Trans>Mavu will relay this message when someone reaches your voicemail.</Trans>
        </Text>
        {greeting.isUnknown ? <Fault>{t`Couldn't load your greeting.`}</Fault> : null}
        {greeting.isOverLimit ? <Fault>{t`Message can't exceed (${maxLength}) characters`}</Fault> : null}
        {greeting.hasUnsupportedSymbols ? <Fault>{t`Avoid unsupported symbols like '#xA'`}</Fault> : null}
        {greetingText.length > 0 ? <Hint>{t`Keep your voicemail greeting short and clear.`}</Hint> : null}
      </KeyboardAwareScrollView>
    </>
  );
}
