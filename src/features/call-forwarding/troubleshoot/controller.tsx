/*
 * Holds the state and handlers of the troubleshooting flow and shares them with its screens
 * through one context. The chosen plan, the carrier and whether a reset was done come from the
 * call forwarding store, while the running reset is local to the hook. Handlers write to the store
 * and move the router. An effect sends the user to the plan list when the route needs a plan and
 * none is chosen.
 */
import { t } from "@lingui/core/macro";
import { useRouter } from "expo-router";
import { createContext, type ReactNode, use, useEffect, useRef, useState } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { CallKind, startCall } from "#/src/features/calls";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { linking } from "#/src/platform/linking";
import { showCarrierCodeFailure } from "#/src/services/call-forwarding/carrier-code-failure";
import { runCallForwardingAction } from "#/src/services/call-forwarding/run-call-forwarding-action";
import { setupScreenOf } from "../flow/actions";
import { CALL_FORWARDING_TROUBLESHOOT_RESET_MOCK_KEY, resolveMockedOutcome } from "../flow/debug-mocks";
import { type TroubleshootPlan, useCallForwardingActions, useCallForwardingStore } from "../flow/store";
import { useLateCallForwardingSuccess } from "../verification/use-late-call-forwarding-success";

/**
 * Built at each call, not once at load, so that the labels follow the language active at that
 * moment.
 */
const getPlanOptions = (): { plan: TroubleshootPlan; label: string }[] => [
  { plan: "pre-paid", label: t`I'm on a pre-paid plan` },
  { plan: "data-only", label: t`I'm on data/text-only plan` },
  { plan: "deaf-hoh", label: t`I'm on a Deaf/HoH plan` },
  { plan: "unknown", label: t`Other / I don't know` },
];

/**
 * A missing plan and "unknown" both fall through to the general message at the end.
 */
function getSupportMessage(plan: TroubleshootPlan | null, carrierName: string): string {
  if (plan === "pre-paid")
    return t`Hi, I tried setting up call forwarding but I have a pre-paid plan with ${carrierName}.`;
  if (plan === "data-only" || plan === "deaf-hoh")
    return t`Hi, I tried setting up call forwarding but I don't have a voice plan on my line with ${carrierName}.`;
  return t`Hi, I tried setting up call forwarding but it didn't work and I need more help.`;
}

export function useTroubleshootController({ requirePlan }: { requirePlan: boolean }) {
  const router = useRouter();
  const actions = useCallForwardingActions();
  const carrier = useCallForwardingStore((state) => state.selectedCarrier);
  const plan = useCallForwardingStore((state) => state.troubleshootPlan);
  const resetDone = useCallForwardingStore((state) => state.resetDone);
  const setupScreen = useCallForwardingStore((state) => setupScreenOf(state.action));
  const [isResetting, setIsResetting] = useState(false);
  // Set by goBackToPlans and cleared by the effect once a plan exists or none is needed. It is a
  // ref because changing it needs no new render.
  const isLeaving = useRef(false);
  useLateCallForwardingSuccess();

  useEffect(() => {
    // Going back clears the plan while the detail route may still be showing. Without the flag,
    // the redirect would run on top of the navigation already under way.
    if (!requirePlan || plan) isLeaving.current = false;
    else if (!isLeaving.current) router.replace("/call-forwarding/troubleshoot");
  }, [requirePlan, plan, router]);

  const carrierName = carrier?.formattedName ?? t`your carrier`;
  // A blank entry trims to an empty string, which is falsy and so counts as absent. Where both are
  // given, the number wins over the website.
  const number = carrier?.customerServiceNumber?.trim();
  const website = carrier?.customerServiceWebsite?.trim();
  const carrierContactMethod = number ? "call" : website ? "website" : null;
  // With a carrier chosen, resetDone decides which step is open: false allows a reset, true allows
  // another try. Without a carrier, neither is open.
  const canResetCallForwarding = carrier !== null && !resetDone && !isResetting;
  const canTryCallForwardingAgain = carrier !== null && resetDone;
  const planOptions = getPlanOptions();

  return {
    carrierName,
    selectedPlan: plan,
    selectedPlanLabel: planOptions.find((option) => option.plan === (plan ?? "unknown"))?.label ?? "",
    planOptions,
    carrierContactMethod,
    canContactCarrier: carrierContactMethod !== null,
    canResetCallForwarding,
    canTryCallForwardingAgain,

    selectPlan(chosen: TroubleshootPlan): void {
      actions.setTroubleshootPlan(chosen);
      router.navigate("/call-forwarding/troubleshoot/selection");
    },
    goBackToPlans(): void {
      // Has to come before the plan is cleared below, since the effect reacts to the missing plan.
      isLeaving.current = true;
      // Where there is no history to go back to, the list replaces this screen.
      if (router.canGoBack()) router.back();
      else router.replace("/call-forwarding/troubleshoot");
      actions.setTroubleshootPlan(null);
    },
    startOver(): void {
      actions.reset();
      // The target was worked out in the last render, so resetting the store just before doesn't
      // change it.
      router.replace(setupScreen);
    },
    contactSupport: () => openSupportNewMessage(getSupportMessage(plan, carrierName)),
    async contactCarrier(): Promise<void> {
      if (number) {
        // The sheet stays below the call: it is where the user goes on afterwards.
        void startCall(CallKind.Relay, number, "call-forwarding-troubleshoot");
      } else if (website) {
        // Turns a rejection into false, so a website that doesn't open leaves the user on this
        // screen.
        const isOpened = await linking.openURL(website).then(
          () => true,
          () => false,
        );
        if (isOpened) router.replace(setupScreen);
      }
    },
    async resetCallForwarding(): Promise<void> {
      if (!carrier || !canResetCallForwarding) return;
      setIsResetting(true);
      const mocked = await resolveMockedOutcome(CALL_FORWARDING_TROUBLESHOOT_RESET_MOCK_KEY);
      // A mocked outcome takes the place of the carrier code: "success" counts as reset, any other
      // one as failed.
      const isReset = mocked ? mocked === "success" : await runCallForwardingAction(carrier, "disable");
      if (isReset) actions.setResetDone(true);
      else
        await showCarrierCodeFailure({
          title: t`Call forwarding reset failed`,
          description: t`We couldn't start the carrier reset command. Please try again.`,
        });
      // After a failure this waits for the message call to settle, so the reset stays disabled
      // until then.
      setIsResetting(false);
    },
    tryCallForwardingAgain(): void {
      if (!canTryCallForwardingAgain) return;
      // The next failure is the last.
      actions.setVerificationCounter(2);
      router.replace(setupScreen);
    },
  };
}

type TroubleshootController = ReturnType<typeof useTroubleshootController>;
const ControllerContext = createContext<TroubleshootController | null>(null);

export function TroubleshootControllerProvider({
  requirePlan = false,
  children,
}: {
  requirePlan?: boolean;
  children: ReactNode;
}) {
  // The hook runs once here, so the screens below share one isResetting and one isLeaving.
  return <ControllerContext value={useTroubleshootController({ requirePlan })}>{children}</ControllerContext>;
}

export function useTroubleshootControllerContext(): TroubleshootController {
  const controller = use(ControllerContext);
  if (!controller) throw new ProviderMissingError("TroubleshootControllerProvider");
  return controller;
}
