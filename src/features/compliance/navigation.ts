import { type Href, router, useNavigation } from "expo-router";
import { isChangeServiceTypeTargetForm } from "./service-type";

const COMPLIANCE_STEP_ROUTES = {
  "have-used-ip-relay": "/compliance/have-used-ip-relay",
  "sign-content": "/compliance/sign-content",
} as const;
type ComplianceStep = keyof typeof COMPLIANCE_STEP_ROUTES;

interface StepParams {
  targetForm?: string;
  /** What led to the step: "before-call" for a call that was refused. */
  source?: string;
}

const FLOW_ROUTES = /^(compliance|consent)\//;

export const resolveComplianceTargetForm = (value: unknown) =>
  isChangeServiceTypeTargetForm(value) ? value : undefined;

export function getStepAddress(step: ComplianceStep, { targetForm, source }: StepParams = {}): Href & string {
  const query = Object.entries({ targetForm, source })
    .filter(([, value]) => value)
    .map(([name, value]) => `${name}=${encodeURIComponent(value as string)}`)
    .join("&");
  return query ? `${COMPLIANCE_STEP_ROUTES[step]}?${query}` : COMPLIANCE_STEP_ROUTES[step];
}

/** The part of the navigation stack's interface that is used here. */
interface SheetStack {
  getState(): { key: string; routes: readonly { name: string }[] } | undefined;
  dispatch(action: { type: string; target: string }): void;
}

/** Closes all screens above the tabs. Does nothing if the consent's screens are closed already. */
export function closeComplianceStack(navigation: SheetStack): void {
  const state = navigation.getState();
  if (!state?.routes.some(({ name }) => FLOW_ROUTES.test(name))) return;
  // With `target`, since a stack that has nothing to close would pass the action on to the stack inside the tab.
  navigation.dispatch({ type: "POP_TO_TOP", target: state.key });
}

/** For the screens of the consent flow, and for requests that go on after their screen is closed. */
export function useComplianceNavigation() {
  const navigation = useNavigation();
  return {
    /** Replaces the current step, so that going back doesn't lead to it. */
    pushStep: (step: ComplianceStep, params?: StepParams) => router.replace(getStepAddress(step, params)),
    closeStack: () => closeComplianceStack(navigation),
  };
}
