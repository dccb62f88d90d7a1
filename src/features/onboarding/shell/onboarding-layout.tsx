/*
 * Waits for the resume input, then mounts the providers and, inside them, the frame that the steps
 * share. The input goes from the resume hook into the flow's provider, and the frame reads the
 * current step's meta back from that flow to set up the footer. Around the navigation stack, the
 * frame mounts the components that tie the flow to the keyboard, the back actions, the end of the
 * registration and the end of the session. They sit below the providers because they use the
 * contexts mounted there, such as the auth flow.
 */
import { useEffect } from "react";
import { View } from "react-native";
import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useInsets } from "#/src/platform/window";
import { AuthFlowProvider } from "../auth/auth-flow";
import {
  BackNavigationProvider,
  CtaPortal,
  OnboardingTopBarTitleProvider,
  OnboardingTransitionProvider,
} from "../kit";
import { OnboardingFlow, useMeta } from "../machine/flow";
import { reportOnboardingUnmounted } from "../machine/observer";
import { AutoDismissKeyboard } from "./auto-dismiss-keyboard";
import { OnboardingBackCoordinator, useIsCountryPickerOpen } from "./back-navigation";
import { CompletionWatcher } from "./completion-watcher";
import { OnboardingEdgeBackGesture } from "./edge-back-gesture";
import { OnboardingKeyboardRouter } from "./keyboard-router";
import { PersistentFooterHost } from "./persistent-footer-host";
import { useOnboardingResumeInput } from "./resume-input";
import { SessionEndWatcher } from "./session-end";
import { ONBOARDING_COUNTRY_PICKER_OPTIONS, ONBOARDING_STACK_BASE_OPTIONS } from "./stack-options";
import { OnboardingTopBar } from "./top-bar";

/** The frame of all steps. The registration starts once the user's answers have been fetched from the server. */
export function OnboardingLayout() {
  const { ready, input } = useOnboardingResumeInput();
  // The flow's provider isn't mounted yet, so it has its input from its first render. The
  // background class is the frame's own, which avoids a change of colour when the frame appears.
  if (!ready) return <View className="flex-1 bg-beige-strong" />;
  return (
    <AuthFlowProvider>
      <OnboardingFlow.Provider input={input}>
        <CtaPortal.Provider>
          <OnboardingTransitionProvider>
            <BackNavigationProvider>
              <OnboardingFrame />
            </BackNavigationProvider>
          </OnboardingTransitionProvider>
        </CtaPortal.Provider>
      </OnboardingFlow.Provider>
    </AuthFlowProvider>
  );
}

function OnboardingFrame() {
  const { left, right } = useInsets();
  // The stack's `contentStyle` takes a style object, not a class name, so the colour is read from
  // the theme.
  const backgroundColor = useTheme().tokens.colors.background.beige.strong;
  // A step that doesn't set `hasInput` must give false here: undefined would select the footer's
  // default for `keyboardLiftEnabled`, which is true.
  const hasInput = useMeta().hasInput === true;
  const isCountryPickerOpen = useIsCountryPickerOpen();
  // The effect returns the function itself as its cleanup, so nothing is reported on mount. The
  // empty list keeps re-renders from triggering it.
  useEffect(() => reportOnboardingUnmounted, []);
  return (
    <View className="flex-1 bg-beige-strong" style={{ paddingLeft: left, paddingRight: right }}>
      <OnboardingKeyboardRouter />
      <OnboardingBackCoordinator />
      <CompletionWatcher />
      <SessionEndWatcher />
      <AutoDismissKeyboard />
      <OnboardingTopBarTitleProvider>
        <Stack screenOptions={{ ...ONBOARDING_STACK_BASE_OPTIONS, contentStyle: { backgroundColor } }}>
          {/* The sky on this screen is dark in both colour schemes. */}
          <Stack.Screen name="welcome" options={{ statusBarStyle: "light" }} />
          <Stack.Screen name="country-picker" options={ONBOARDING_COUNTRY_PICKER_OPTIONS} />
        </Stack>
        {!isCountryPickerOpen && (
          <>
            {/* Below the top bar, whose back button reaches to the edge of the screen. */}
            <OnboardingEdgeBackGesture />
            <OnboardingTopBar testID="onboarding.top-bar" />
            <PersistentFooterHost testID="onboarding.footer" keyboardLiftEnabled={hasInput} />
          </>
        )}
      </OnboardingTopBarTitleProvider>
    </View>
  );
}
