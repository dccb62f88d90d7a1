/*
 * Draws the two steps of troubleshooting, the list of plans and the help for the chosen one, in a
 * nested stack under a shared header. The layout tells from the path which step is showing and
 * passes that on to the header, the body and the controller. The screens take their data and
 * handlers from the controller's context, so they have to be rendered below the layout's provider.
 * Choosing a plan opens the detail, and the plan then decides which card appears there.
 */
import { useLingui } from "@lingui/react/macro";
import { Stack, usePathname } from "expo-router";
import { ScrollView, View } from "react-native";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useInsets } from "#/src/platform/window";
import { useCallForwardingStore } from "../flow/store";
import { TroubleshootControllerProvider, useTroubleshootControllerContext } from "./controller";
import { TroubleshootSheet } from "./sheet";

/** One header over the list of plans and what helps with the chosen one. */
export function CallForwardingTroubleshootLayout() {
  const { t } = useLingui();
  // Taken from the route, not from the chosen plan, so that header and body follow the navigation.
  // The same flag makes the controller insist on a plan.
  const isDetail = usePathname().includes("/call-forwarding/troubleshoot/selection");
  // Read from the store, because this component renders the provider itself and so stands outside
  // its context.
  const carrierName =
    useCallForwardingStore((state) => state.selectedCarrier?.formattedName) ?? t`your carrier`;
  // Without this, the stack would paint its screens in the navigation theme's background instead
  // of the sheet's colour.
  const contentStyle = {
    backgroundColor: useTheme().tokens.colors.miscellaneous.sheet.background.neutral,
  };
  return (
    <View className="flex-1 bg-miscellaneous-sheet-background-neutral">
      <TroubleshootControllerProvider requirePlan={isDetail}>
        <TroubleshootSheet.Header
          iconSize={isDetail ? "small" : "large"}
          title={t`Let's try a different way`}
          subtitle={t`Are you on one of the following plans with ${carrierName}?`}
        />
        <TroubleshootSheet.Body state={isDetail ? "detail" : "list"}>
          <Stack
            screenOptions={{
              headerShown: false,
              animation: "simple_push",
              fullScreenGestureShadowEnabled: false,
              gestureEnabled: false,
              contentStyle,
            }}
          >
            <Stack.Screen name="index" />
            <Stack.Screen name="selection" />
          </Stack>
        </TroubleshootSheet.Body>
      </TroubleshootControllerProvider>
    </View>
  );
}

/**
 * The options scroll, while "Start over" stays in place below them and clear of the bottom inset:
 * an inset of 34 gives a padding of 50.
 */
export function TroubleshootListScreen() {
  const { t } = useLingui();
  const { bottom } = useInsets();
  const { planOptions, selectPlan, startOver } = useTroubleshootControllerContext();
  return (
    <TroubleshootSheet.Root testID="call-forwarding-troubleshoot-list-screen">
      <ScrollView contentContainerClassName="gap-3 pb-4">
        {planOptions.map(({ plan, label }) => (
          <TroubleshootSheet.SelectionOption
            key={plan}
            label={label}
            accessibilityHint={t`Shows troubleshooting steps for this plan`}
            testID={`call-forwarding-troubleshoot-plan-${plan}`}
            onPress={() => selectPlan(plan)}
          />
        ))}
      </ScrollView>
      <View style={{ paddingBottom: bottom + 16 }}>
        <TroubleshootSheet.FooterTextAction
          accessibilityLabel={t`Start over`}
          accessibilityHint={t`Returns to the beginning of call forwarding setup`}
          testID="call-forwarding-troubleshoot-start-over"
          onPress={startOver}
        >
          {t`Start over`}
        </TroubleshootSheet.FooterTextAction>
      </View>
    </TroubleshootSheet.Root>
  );
}

/**
 * The label is both the visible text and the accessibility label. Props that CardButton doesn't
 * take out by name go on to the sheet's button unchanged.
 */
interface CardButtonProps {
  label: string;
  hint: string;
  testID: string;
  icon?: MavuIconName;
  /**
   * Has an effect only together with an icon.
   */
  iconSize?: number;
  /**
   * Required, so each use has to say when its action is open.
   */
  disabled: boolean;
  onPress: () => void;
}

/** With an icon, the button is one of several options; without one, it is the main one. */
const CardButton = ({ label, hint, icon, iconSize, ...button }: CardButtonProps) => (
  <TroubleshootSheet.Button
    {...button}
    variant={icon ? "neutral" : "primary"}
    size="md"
    accessibilityLabel={label}
    accessibilityHint={hint}
    className="max-w-full self-start"
  >
    {icon ? (
      <MavuIcon name={icon} size={iconSize} maxDimensions={28} className="text-neutral-strongest" />
    ) : null}
    <Text variant="body2High" maxFontSize={24}>
      {label}
    </Text>
  </TroubleshootSheet.Button>
);

/**
 * Shown for each plan other than "unknown", as those share the same remedy: asking the carrier. A
 * missing contact method looks like the "call" case, with phone icon and call label, but the
 * button is then disabled.
 */
function ActiveVoicePlanCard() {
  const { t } = useLingui();
  const { carrierName, carrierContactMethod, canContactCarrier, contactCarrier, contactSupport } =
    useTroubleshootControllerContext();
  // The controller reports "website" only when the carrier has no number, so a carrier with both
  // gets the call button.
  const isWebsite = carrierContactMethod === "website";
  return (
    <TroubleshootSheet.HelpCard>
      <TroubleshootSheet.HelpCopy
        title={t`Number linking requires an active voice plan.`}
        body={t`You can contact ${carrierName} and ask them to enable "call forwarding" on your account. Usually, this change won't cost anything.`}
      />
      <CardButton
        icon={isWebsite ? "open-in-new" : "phone-filled"}
        iconSize={20}
        label={isWebsite ? t`Contact carrier` : t`Call ${carrierName} with Mavu`}
        hint={t`Opens your carrier's customer support`}
        testID="call-forwarding-troubleshoot-call-carrier"
        disabled={!canContactCarrier}
        onPress={() => void contactCarrier()}
      />
      <TroubleshootSheet.InlineHelpLink onPress={contactSupport} />
    </TroubleshootSheet.HelpCard>
  );
}

/**
 * The two steps open one after the other. At first the reset is enabled and the second button is
 * not; a successful reset swaps them. During the reset both are disabled, and without a carrier
 * they stay so.
 */
function UnknownPlanCard() {
  const { t } = useLingui();
  const help = useTroubleshootControllerContext();
  return (
    <TroubleshootSheet.HelpCard>
      <TroubleshootSheet.HelpCopy
        title={t`You may need to reset your call forwarding settings.`}
        body={t`Follow the instructions below to reset call forwarding and try number linking again.`}
      />
      <TroubleshootSheet.StepAction step={1}>
        <CardButton
          icon="reset"
          iconSize={24}
          label={t`Reset call forwarding`}
          hint={t`Opens the carrier reset code in the phone dialer`}
          testID="call-forwarding-troubleshoot-reset"
          disabled={!help.canResetCallForwarding}
          onPress={() => void help.resetCallForwarding()}
        />
      </TroubleshootSheet.StepAction>
      <TroubleshootSheet.StepAction step={2}>
        <CardButton
          label={t`Try call forwarding again`}
          hint={t`Returns to call forwarding setup`}
          testID="call-forwarding-troubleshoot-try-again"
          disabled={!help.canTryCallForwardingAgain}
          onPress={help.tryCallForwardingAgain}
        />
      </TroubleshootSheet.StepAction>
      <TroubleshootSheet.InlineHelpLink onPress={help.contactSupport} />
    </TroubleshootSheet.HelpCard>
  );
}

/**
 * The bottom inset is part of the scrolled content here, since this screen has no fixed footer:
 * the last card can be scrolled clear of the screen's edge.
 */
export function TroubleshootSelectionScreen() {
  const { bottom } = useInsets();
  const { selectedPlan, selectedPlanLabel, goBackToPlans } = useTroubleshootControllerContext();
  // There can be renders without a plan: after goBackToPlans has cleared it and before the screen
  // is gone, or when the route is opened directly and the controller's effect has yet to redirect.
  if (!selectedPlan) return null;
  return (
    <TroubleshootSheet.Root testID="call-forwarding-troubleshoot-detail-screen">
      <ScrollView contentContainerClassName="gap-4" contentContainerStyle={{ paddingBottom: bottom + 16 }}>
        <TroubleshootSheet.SelectedPlanRow label={selectedPlanLabel} onBack={goBackToPlans} />
        {selectedPlan === "unknown" ? <UnknownPlanCard /> : <ActiveVoicePlanCard />}
      </ScrollView>
    </TroubleshootSheet.Root>
  );
}
