import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Input } from "#/src/design-system/input";
import { Spinner } from "#/src/design-system/spinner";
import { Text } from "#/src/design-system/text";
import { useKeyboardOverTab } from "#/src/foundation/insets";
import { KeyboardAwareScrollView } from "#/src/platform/keyboard";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { Agreement, AgreementCard } from "./agreement-card";
import { BOTTOM_MARGIN, SHORT_SCREEN_HEIGHT } from "./layout";
import { FieldLabel, ProviderSelect, ReadOnlyField } from "./provider-select";
import {
  type DefaultProviderController,
  useDefaultProviderController,
} from "./use-default-provider-controller";

/** Below it no line of the agreement has room beside the fields and the button. */
const leastHeight = (fontScale: number) => 1000 * fontScale - 400;

interface PartProps {
  ctrl: DefaultProviderController;
}

function NumberInput({ ctrl }: PartProps) {
  const { t } = useLingui();
  const label = t`Your current IP Relay number to transfer`;
  return (
    <View className="gap-2">
      <FieldLabel aria-hidden>{label}</FieldLabel>
      <Input radius="xl" error={ctrl.numberError}>
        <Input.Text
          ref={ctrl.numberFieldRef}
          value={ctrl.shownNumber}
          onChangeText={ctrl.handleNumberFieldChange}
          onFocus={ctrl.handleProviderFieldClose}
          accessibilityLabel={label}
          placeholder="+1 (000) 123-4567"
          textVariant={ctrl.shownNumber ? "body1" : "body1Italic"}
          keyboardType="phone-pad"
          autoCapitalize="none"
          autoCorrect={false}
          autoComplete="tel"
          testID="default-provider::number-field"
        />
      </Input>
    </View>
  );
}

function Fields({ ctrl }: PartProps) {
  if (ctrl.isPortingRequestPending) {
    return <Spinner size="large" className="self-center" />;
  }
  if (ctrl.isReadOnly) {
    return (
      <>
        <View onLayout={ctrl.handleSelectInputContainerLayout}>
          <ReadOnlyField label="provider" value={ctrl.submittedProvider} />
        </View>
        <View onLayout={ctrl.handleNumberInputContainerLayout}>
          <ReadOnlyField label="phoneNumber" value={ctrl.submittedPhoneNumber} />
        </View>
      </>
    );
  }
  return (
    <>
      <Animated.View style={ctrl.selectInputContainerStyles} onLayout={ctrl.handleSelectInputContainerLayout}>
        <ProviderSelect
          value={ctrl.provider}
          isOpen={ctrl.isProviderDropdownOpen}
          onToggle={ctrl.handleProviderFieldToggle}
          onSelect={ctrl.handleProviderSelect}
        />
      </Animated.View>
      <View onLayout={ctrl.handleNumberInputContainerLayout}>
        <NumberInput ctrl={ctrl} />
      </View>
    </>
  );
}

const SubmitButton = ({ ctrl }: PartProps) => (
  <Button
    size="lg"
    disabled={ctrl.isSubmitDisabled && !ctrl.isSubmitting}
    loading={ctrl.isSubmitting}
    onPress={ctrl.submit}
    className={cn(ctrl.isSubmitDisabled && "bg-neutral-weak opacity-100")}
    testID="default-provider::submit"
  >
    <Text variant="body2High" maxFontSize={24} className={cn(ctrl.isSubmitDisabled && "text-neutral-strong")}>
      <Trans>Submit</Trans>
    </Text>
  </Button>
);

const Title = ({ ctrl }: PartProps) => (
  <Text
    role="heading"
    variant="ppmoriTitle2High"
    onLayout={ctrl.handleTitleLayout}
    className="text-center text-neutral-strongest"
  >
    <Trans>Transfer your IP Relay Number to Mavu</Trans>
  </Text>
);

/** Where large letters leave no room for everything at once, it is all read from top to bottom. */
const ScrollingForm = ({ ctrl, showsForm }: PartProps & { showsForm: boolean }) => (
  <KeyboardAwareScrollView
    bottomOffset={BOTTOM_MARGIN}
    keyboardShouldPersistTaps="handled"
    contentContainerStyle={{ gap: ctrl.elementsGap, padding: 16, paddingBottom: BOTTOM_MARGIN }}
  >
    <Title ctrl={ctrl} />
    <Fields ctrl={ctrl} />
    <View className="rounded-3xl bg-transparent-fills-thick">
      <Agreement />
    </View>
    {showsForm ? <SubmitButton ctrl={ctrl} /> : null}
  </KeyboardAwareScrollView>
);

/** Asks for a number to be brought from another provider, or shows what was asked. */
export function DefaultProviderScreen() {
  const ctrl = useDefaultProviderController();
  const paddingBottom = useKeyboardOverTab();
  const { height } = useWindowSize();
  const isCramped = height < leastHeight(useFontScale());
  const showsForm = !ctrl.isPortingRequestPending && !ctrl.isReadOnly;
  // On a low screen the open list leaves the button no place but over the number.
  const showsButton = showsForm && !(ctrl.isProviderDropdownOpen && height <= SHORT_SCREEN_HEIGHT);
  if (isCramped) return <ScrollingForm ctrl={ctrl} showsForm={showsForm} />;
  return (
    <View className="flex-1 overflow-hidden px-4" style={{ paddingBottom }}>
      <Animated.View style={ctrl.titleContainerStyles}>
        <Title ctrl={ctrl} />
      </Animated.View>
      <View className={cn("flex-1", ctrl.elementsGapClassName)} style={{ marginBottom: BOTTOM_MARGIN }}>
        <View className={ctrl.elementsGapClassName}>
          <Fields ctrl={ctrl} />
        </View>
        <AgreementCard
          buttonHeight={ctrl.buttonHeight}
          onScrollBeginDrag={ctrl.handleScrollBeginDrag}
          onScrollEndDrag={ctrl.handleScrollEndDrag}
        />
        {showsButton ? (
          <Animated.View
            className={ctrl.isFloating ? "absolute inset-x-0 bottom-0" : undefined}
            style={ctrl.buttonContainerStyles}
            onLayout={ctrl.handleButtonLayout}
          >
            <SubmitButton ctrl={ctrl} />
          </Animated.View>
        ) : null}
      </View>
    </View>
  );
}
