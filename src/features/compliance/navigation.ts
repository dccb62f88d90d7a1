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

/** What the flow needs to know of the stack that its screens lie on. */
interface SheetStack {
  getState(): { key: string; routes: readonly { name: string }[] } | undefined;
  dispatch(action: { type: string; target: string }): void;
}

/** Back to the tabs. A flow that has ended already leaves alone what the user has opened since. */
export function closeComplianceStack(navigation: SheetStack): void {
  const state = navigation.getState();
  if (!state?.routes.some(({ name }) => FLOW_ROUTES.test(name))) return;
  // Named, because a stack without anything to close would pass the wish on to the one inside the tab.
  navigation.dispatch({ type: "POP_TO_TOP", target: state.key });
}

/** For the screens of the flow, and for what they have left running when they are gone. */
export function useComplianceNavigation() {
  const navigation = useNavigation();
  return {
    /** The next step takes the place of this one, so that nobody comes back to it. */
    pushStep: (step: ComplianceStep, params?: StepParams) => router.replace(getStepAddress(step, params)),
    closeStack: () => closeComplianceStack(navigation),
  };
}
