/*
 * Adds control of back navigation to OnboardingShell and offers variants of it for common kinds of
 * steps. The root component takes onBack and backDisabled out of the props, registers them with
 * the back navigation hooks and passes the rest on to the shell. Variants put their own settings
 * after the caller's props, so a fixed setting wins.
 */
import { useRegisterBackNavigationLock, useRegisterBackOverride } from "./back-navigation";
import { OnboardingShell, type OnboardingShellProps } from "./shell";

interface OnboardingScreenProps extends OnboardingShellProps {
  /** Called instead of the flow's BACK event. */
  onBack?: () => void;
  backDisabled?: boolean;
}

function OnboardingScreenRoot({ onBack, backDisabled = false, ...shell }: OnboardingScreenProps) {
  useRegisterBackOverride(onBack);
  useRegisterBackNavigationLock(backDisabled);
  return <OnboardingShell {...shell} />;
}

/** A kind of step. Its settings override the same props of the caller. */
const preset = (name: string, settings: Partial<OnboardingShellProps>) =>
  Object.assign((props: OnboardingScreenProps) => <OnboardingScreenRoot {...props} {...settings} />, {
    displayName: `OnboardingScreen.${name}`,
  });

const Form = preset("Form", {
  bodyOffset: "inputAnchor",
  keyboardAwareInputAnchor: true,
  dropSubtitleWhenKeyboardOpen: true,
});

/**
 * With scrollable set, the shell keeps the body in a scroll view even if the caller asks for
 * fillBody.
 */
const ScrollableForm = preset("ScrollableForm", {
  scrollable: true,
  bodyOffset: "inputAnchor",
  dropSubtitleWhenKeyboardOpen: true,
});

const FullHeightForm = preset("FullHeightForm", {
  bodyOffset: "inputAnchor",
  fillBody: true,
  keyboardAwareBody: true,
  dropSubtitleWhenKeyboardOpen: true,
});

/**
 * The body starts to fade in 70 ms after the title and is done at 250 ms. The shell skips both
 * fades under reduced motion.
 */
const PhoneEntryForm = preset("PhoneEntryForm", {
  scrollable: true,
  bodyOffset: "inputAnchor",
  keyboardAwareInputAnchor: true,
  dropSubtitleWhenKeyboardOpen: true,
  contentEntrance: { durationMs: 180, titleDelayMs: 0, bodyDelayMs: 70 },
});

const Options = preset("Options", { bodyOffset: "options" });
/**
 * Fixes nothing, so the shell's default offset applies unless the caller passes another.
 */
const Selection = preset("Selection", {});

const AddressLookup = ({
  compactLookup = false,
  ...props
}: OnboardingScreenProps & { compactLookup?: boolean }) => (
  <OnboardingScreenRoot
    {...props}
    bodyOffset={compactLookup ? "compact" : "inputAnchor"}
    fillBody
    keyboardAwareBody
  />
);

/**
 * The two settings with defaults here can be changed by the caller, unlike bodyOffset and
 * fillBody.
 */
const ConsentCompact = ({
  fillBodyFooterClearance = "full",
  keyboardAwareBody = true,
  ...props
}: OnboardingScreenProps) => (
  <OnboardingScreenRoot
    {...props}
    bodyOffset="compact"
    fillBody
    fillBodyFooterClearance={fillBodyFooterClearance}
    keyboardAwareBody={keyboardAwareBody}
  />
);

type FillableProps = OnboardingScreenProps & { filled?: boolean };

/**
 * The caller chooses with filled, as fillBody is overwritten even when filled is left out.
 */
const Compact = ({ filled = false, ...props }: FillableProps) => (
  <OnboardingScreenRoot {...props} bodyOffset="compact" fillBody={filled} />
);

const Intro = ({ filled = false, ...props }: FillableProps) => (
  <OnboardingScreenRoot {...props} bodyOffset="intro" fillBody={filled} />
);

/** The layout of a step. Its members are variants for different kinds of steps, and parts such as the buttons. */
export const OnboardingScreen = Object.assign(OnboardingScreenRoot, {
  Form,
  ScrollableForm,
  FullHeightForm,
  AddressLookup,
  PhoneEntryForm,
  ConsentCompact,
  Compact,
  Intro,
  Options,
  Selection,
  InputAnchor: OnboardingShell.InputAnchor,
  PrimaryCta: OnboardingShell.PrimaryCta,
  SecondaryCta: OnboardingShell.SecondaryCta,
});
