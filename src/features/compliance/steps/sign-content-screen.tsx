import { Trans, useLingui } from "@lingui/react/macro";
import type { ReactNode } from "react";
import { View } from "react-native";
import Animated, { type AnimatedStyle } from "react-native-reanimated";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { useIsCramped } from "#/src/foundation/insets";
import { PRESS_KEEPS_FOCUS } from "#/src/platform/keyboard";
import { useFontScale } from "#/src/platform/window";
import { ComplianceSheetHeader } from "../sheet-header";
import { SignatureLabel } from "../signature-label";
import { ConsentStatementPanel } from "../statement-panel";
import { useKeyboardSpaces } from "./use-keyboard-spaces";
import { type SignContentController, useSignContentController } from "./use-sign-content-controller";

interface KeyboardSpace {
  style: AnimatedStyle;
}

const ContentFrame = ({ style, children }: KeyboardSpace & { children: ReactNode }) => (
  <Animated.View className="flex-1 px-6 pt-6" style={style} testID="change-service-type-sign-content">
    {children}
  </Animated.View>
);

/** With less height, at normal text size, the introduction is left out to make room for the statement. */
const ROOM_FOR_INTRO = 400;

function SignContentHeader({ title, closeStack }: SignContentController) {
  const isCramped = useIsCramped(ROOM_FOR_INTRO * useFontScale());
  return (
    <View className={cn("gap-2", !isCramped && "pb-4")}>
      <ComplianceSheetHeader title={title} onClosePress={closeStack} />
      {isCramped ? null : (
        <Text className="text-center text-neutral-strong" testID="change-service-type-sign-content-intro">
          <Trans>To keep enjoying Mavu, we ask you to sign the following statement:</Trans>
        </Text>
      )}
    </View>
  );
}

function SignatureField({ signature, handleSignatureChange, submitError }: SignContentController) {
  const { t } = useLingui();
  return (
    <View className="gap-1" testID="change-service-type-sign-content-signature-group">
      <SignatureLabel maxFontSize={20} />
      <Input
        size="compact"
        radius="xl"
        error={submitError}
        testID="change-service-type-sign-content-signature-field"
      >
        <Input.Text
          value={signature}
          onChangeText={handleSignatureChange}
          selectTextOnFocus
          maxFontSize={24}
          autoCapitalize="words"
          autoCorrect={false}
          spellCheck={false}
          placeholder={t`Alex Morgan`}
          accessibilityLabel={t`Your signature`}
          accessibilityHint={t`Sign by typing your full name to confirm consent.`}
          testID="change-service-type-sign-content-signature"
        />
      </Input>
    </View>
  );
}

function SignContentFooter({ style, ...controller }: KeyboardSpace & SignContentController) {
  const { requiresSignature, loadError, buttonLabel, canSubmit, isPending, handleSubmitPress } = controller;
  return (
    <Animated.View
      className="mt-auto gap-3 pt-4"
      style={style}
      testID="change-service-type-sign-content-footer"
      {...PRESS_KEEPS_FOCUS}
    >
      {requiresSignature ? <SignatureField {...controller} /> : null}
      {loadError ? (
        <Text role="alert" variant="footnoteNormal" className="text-center text-danger-stronger">
          {loadError}
        </Text>
      ) : null}
      <Button
        variant="secondary"
        className="min-h-12"
        disabled={!canSubmit && !isPending}
        loading={isPending}
        onPress={handleSubmitPress}
        testID="change-service-type-sign-content-submit"
      >
        <Text variant="body2High" maxFontSize={24}>
          {buttonLabel}
        </Text>
      </Button>
    </Animated.View>
  );
}

/** Shows a statement and has it signed or agreed to; without that, the user's service takes no calls. */
export function SignContentScreen() {
  const controller = useSignContentController();
  const { frameStyle, footerStyle } = useKeyboardSpaces();
  if (!controller.statement) return null;
  return (
    <ContentFrame style={frameStyle}>
      <SignContentHeader {...controller} />
      <ConsentStatementPanel
        statement={controller.statement}
        fitToContent
        className="mt-2 flex-1"
        testID="change-service-type-sign-content-statement"
      />
      <SignContentFooter {...controller} style={footerStyle} />
    </ContentFrame>
  );
}
