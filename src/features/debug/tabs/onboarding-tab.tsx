/*
 * Shows how far the registration flow has got and lets a developer enter it, jump to a target,
 * fire single events or flip two onboarding overrides. Commands go to onboardingDebugRuntime,
 * while progress is read back from useOnboardingDevStore. Readiness is worked out once in the tab
 * and handed down: entering disables the enter button and the targets, and raw events and the flow
 * reset wait until the actor is ready. The overrides take a separate path through debugActions.
 */
import { useState } from "react";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Switch } from "#/src/design-system/switch";
import { Text } from "#/src/design-system/text";
import {
  ONBOARDING_DEBUG_PANEL_ID,
  ONBOARDING_SHAKE_ERROR_TEXT_KEY,
  ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY,
  type OnboardingEvent,
  OnboardingFlow,
  useOnboardingShakeErrorTextDebugValue,
  useOnboardingSkipAddressLocationCountryCheckDebugValue,
} from "#/src/features/onboarding";
import { debugActions } from "#/src/foundation/debug";
import { useAuthRoutingStore, useRouteGroup } from "#/src/services/auth/routing";
import { DebugPage, DebugRow, DebugSection } from "../kit";
import { useOnboardingDevStore } from "../onboarding-warp/dev-store";
import { onboardingDebugRuntime } from "../onboarding-warp/onboarding-debug-runtime";
import { runAfterDebugSheetDismiss } from "../onboarding-warp/run-after-debug-sheet-dismiss";
import {
  GROUPED_WARP_TARGETS,
  WARP_EMAIL,
  WARP_NAME,
  WARP_SEQUENCES,
  type WarpTargetGroup,
  type WarpTargetId,
  warpLabel,
} from "../onboarding-warp/warp-sequences";

/**
 * Every event here gets a button, in this order. Labels made by eventLabel serve as React keys, so
 * two entries must not produce the same label; a second event of one type needs a payload that its
 * label shows.
 */
const RAW_EVENTS: readonly OnboardingEvent[] = [
  { type: "SUBMIT.phoneNumber" },
  { type: "SUBMIT.otp" },
  { type: "SUBMIT.email", email: WARP_EMAIL },
  { type: "SUBMIT.name", name: WARP_NAME },
  { type: "BACK" },
  { type: "RESULT.error" },
  { type: "RESULT.vpn" },
  { type: "RESULT.countryNotSupported" },
  { type: "RESULT.voip" },
  { type: "RESULT.waitlistEligible" },
  { type: "RESULT.waitlistIneligible" },
  { type: "RETRY" },
  { type: "SUBMIT.waitlist", name: WARP_NAME, email: "robin.waits@mavu.test" },
  { type: "EXIT" },
];

/**
 * Events with a payload show it after the type, so a developer sees what will be sent. The early
 * returns also narrow the union, which is what lets name and email be read; BACK and the other
 * events without a payload fall through to the bare type.
 */
function eventLabel(event: OnboardingEvent): string {
  if (event.type === "SUBMIT.name") return `${event.type} "${event.name}"`;
  if (event.type === "SUBMIT.email") return `${event.type} "${event.email}"`;
  if (event.type === "SUBMIT.waitlist") return `${event.type} "${event.name}" <${event.email}>`;
  return event.type;
}

/** Ready as soon as the registration's machine runs. */
function useReadiness() {
  // Looked up once, when the tab mounts. It covers an actor that was already running although the
  // store's actorReady is still false. The answer is kept for as long as the tab stays mounted.
  const [hadActor] = useState(() => OnboardingFlow.snapshot() !== null);
  // Either source is enough: the store reports an actor that becomes ready later, and hadActor one
  // that existed at mount.
  const isReady = useOnboardingDevStore((state) => state.lifecycle.actorReady) || hadActor;
  // A pending target counts as entering only until the actor is ready. With a target pending and
  // actorReady true, isEntering is false, so the target buttons can be pressed again while that
  // target is still opening.
  const isPending = useOnboardingDevStore((state) => state.pendingTarget !== undefined);
  return { isReady, isEntering: isPending && !isReady };
}

/**
 * Combines the readiness passed in with the route group, auth state and dev store. Ready is tested
 * before Entering, both for the word and for its colour, so the two agree.
 */
function ReadinessCard({ isReady, isEntering }: ReturnType<typeof useReadiness>) {
  const group = useRouteGroup();
  const { status, onboarded } = useAuthRoutingStore();
  const { lifecycle, pendingTarget, lastCompletedTarget, lastError } = useOnboardingDevStore();
  const readiness = isReady ? "Ready" : isEntering ? "Entering" : "Not ready";
  const tone = isReady ? "text-success-strong" : isEntering ? "text-warning-strong" : "text-neutral-weak";
  // While a target is pending, the last completed one is held back, so the card shows one of the
  // two rows at most.
  const last = pendingTarget ? undefined : lastCompletedTarget;
  return (
    <DebugSection
      title="Flow status"
      badge={
        <Text variant="caption1High" className={cn("rounded-full bg-neutral-strong px-3 py-1", tone)}>
          {readiness}
        </Text>
      }
    >
      <DebugRow label="Route" value={group === "app" ? "App" : "Onboarding"} />
      <DebugRow label="Actor" value={readiness} />
      <DebugRow label="State" value={lifecycle.stateValue ?? "Waiting for actor"} />
      <DebugRow label="Auth" value={`${status} / onboarded=${onboarded}`} />
      {pendingTarget ? <DebugRow label="Pending" value={warpLabel(pendingTarget)} /> : null}
      {last ? <DebugRow label="Last target" value={warpLabel(last)} /> : null}
      {lastError ? (
        <DebugRow label="Last error" value={lastError} valueClassName="text-danger-strong" />
      ) : null}
    </DebugSection>
  );
}

/**
 * The row keeps no state of its own. The caller supplies the current value, and a change is stored
 * as an override of the onboarding panel under overrideKey, so value and overrideKey must belong
 * to the same setting.
 */
interface SwitchRowProps {
  title: string;
  caption: string;
  value: boolean;
  overrideKey: string;
}

const SwitchRow = ({ title, caption, value, overrideKey }: SwitchRowProps) => (
  <View className="flex-row items-center gap-4">
    <View className="min-w-0 flex-1">
      <Text className="text-neutral-strongest">{title}</Text>
      <Text variant="caption1Normal" className="text-neutral-weak">
        {caption}
      </Text>
    </View>
    <Switch
      value={value}
      accessibilityLabel={title}
      onValueChange={(next) => debugActions.setOverride(ONBOARDING_DEBUG_PANEL_ID, overrideKey, next)}
    />
  </View>
);

function open(target: WarpTargetId) {
  // Either condition is enough to wait for the sheet: an outcome target outside the completion
  // group waits, and so does a completion target that isn't an outcome. Other targets open at
  // once, without going through runAfterDebugSheetDismiss.
  const { isOutcome, group } = WARP_SEQUENCES[target];
  const openNow = () => onboardingDebugRuntime.openTarget(target);
  // These are to be seen from their first moment.
  if (isOutcome || group === "completion") runAfterDebugSheetDismiss(openNow);
  else openNow();
}

/**
 * The group supplies the heading and summary, and targets supplies the buttons in the order given.
 * The disabled flag applies to the whole group.
 */
interface TargetGroupProps {
  group: WarpTargetGroup;
  targets: readonly WarpTargetId[];
  disabled: boolean;
}

function TargetGroup({ group, targets, disabled }: TargetGroupProps) {
  // Read from the store in each group, so the button of the pending target is highlighted and
  // reads "Opening" whether the target was started from this group or elsewhere. With nothing
  // pending, no target matches undefined and the buttons stay neutral.
  const pending = useOnboardingDevStore((state) => state.pendingTarget);
  return (
    <View className="gap-2 rounded-2xl bg-neutral-strong p-4">
      <Text variant="caption1High" className="uppercase text-neutral-strongest">
        {group.label}
      </Text>
      <Text variant="caption1Normal" className="text-neutral-weak">
        {group.summary}
      </Text>
      <View className="flex-row flex-wrap gap-2">
        {targets.map((target) => (
          <Button
            key={target}
            size="sm"
            variant={target === pending ? "primary" : "neutral"}
            disabled={disabled}
            onPress={() => open(target)}
          >
            <Text variant="subheadingNormal" numberOfLines={1}>
              {target === pending ? `Opening ${warpLabel(target)}` : warpLabel(target)}
            </Text>
          </Button>
        ))}
      </View>
    </View>
  );
}

/**
 * The label is taken out and the remaining props go to Button. The flex-1 class makes buttons
 * placed in one row share its width equally.
 */
const WideButton = ({ label, ...props }: { label: string; disabled?: boolean; onPress: () => void }) => (
  <Button variant="neutral" className="flex-1" {...props}>
    <Text variant="body2High">{label}</Text>
  </Button>
);

/** What the present step takes; another step wants new ones. */
const RawEvents = ({ isReady }: { isReady: boolean }) => (
  <View className="flex-row flex-wrap gap-2">
    {RAW_EVENTS.map((event) => (
      <Button
        key={eventLabel(event)}
        size="sm"
        variant="neutral"
        disabled={!isReady || !OnboardingFlow.can(event)}
        onPress={() => onboardingDebugRuntime.fireEvent(event)}
      >
        <Text variant="caption1Normal" numberOfLines={1}>
          {eventLabel(event)}
        </Text>
      </Button>
    ))}
  </View>
);

/** Opens any step of the registration, from wherever the app is. */
export function DebugOnboardingTab() {
  // The whole object is spread into ReadinessCard, whose props are typed from this hook's return
  // value, so a field added to the hook reaches the card as well.
  const readiness = useReadiness();
  const { isReady, isEntering } = readiness;
  // Used as the key of RawEvents. When it changes, the buttons are mounted anew and ask
  // OnboardingFlow.can again; without it they could keep the enabled state worked out for an
  // earlier step, because can is asked during rendering and isn't itself a subscription.
  const step = useOnboardingDevStore((state) => state.lifecycle.updatedAt);
  // Feeds both the switch and its caption, so turning it on changes the caption's target from
  // "input field" to "error text".
  const shakesErrorText = useOnboardingShakeErrorTextDebugValue();
  const skipsCountryCheck = useOnboardingSkipAddressLocationCountryCheckDebugValue();
  return (
    <DebugPage>
      <ReadinessCard {...readiness} />
      <View className="gap-2">
        <Button disabled={isEntering} onPress={onboardingDebugRuntime.enterOnboarding}>
          <Text variant="body2High">Enter onboarding</Text>
        </Button>
        <View className="flex-row gap-2">
          <WideButton label="Finish mock" onPress={onboardingDebugRuntime.finishMock} />
          <WideButton label="Reset auth" onPress={onboardingDebugRuntime.resetToUnauthed} />
        </View>
      </View>
      <DebugSection
        title="Validation feedback"
        caption="Choose where shake validation points during onboarding form review."
      >
        <SwitchRow
          title="Shake error text"
          caption={`Target: ${shakesErrorText ? "error text" : "input field"}`}
          value={shakesErrorText}
          overrideKey={ONBOARDING_SHAKE_ERROR_TEXT_KEY}
        />
        <SwitchRow
          title="Skip address GPS country check"
          caption="Allow current-location address lookup even when GPS country differs."
          value={skipsCountryCheck}
          overrideKey={ONBOARDING_SKIP_ADDRESS_LOCATION_COUNTRY_CHECK_KEY}
        />
      </DebugSection>
      <DebugSection
        title="Targets"
        caption="One tap enters onboarding if needed, waits for the actor, then replays the canonical sequence."
      >
        {GROUPED_WARP_TARGETS.map(({ group, targets }) => (
          <TargetGroup key={group.id} group={group} targets={targets} disabled={isEntering} />
        ))}
      </DebugSection>
      <DebugSection
        title="Advanced"
        caption="Raw events are available only after the onboarding actor is ready."
      >
        <Button variant="neutral" disabled={!isReady} onPress={onboardingDebugRuntime.resetFlow}>
          <Text variant="body2High">Reset flow</Text>
        </Button>
        <RawEvents key={step} isReady={isReady} />
      </DebugSection>
    </DebugPage>
  );
}
