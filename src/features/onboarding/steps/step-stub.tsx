import { Fragment } from "react";
import { Text } from "#/src/design-system/text";
import { OnboardingScreen } from "../kit";
import { OnboardingFlow } from "../machine/flow";
import type { OnboardingEvent } from "../machine/types";

interface StepStubProps {
  title: string;
  /** What each button sends; the first is the one to go on with. */
  events: OnboardingEvent[];
}

/** Stands in a step's route until its screen is there, so that the registration can be walked through. */
export function StepStub({ title, events: [next, ...others] }: StepStubProps) {
  return (
    <OnboardingScreen title={title} testID="onboarding.stub">
      {others.map((event) => (
        <Fragment key={event.type}>
          <Text
            role="button"
            className="py-3 text-center text-brand-strong"
            onPress={() => OnboardingFlow.send(event)}
          >
            {event.type}
          </Text>
        </Fragment>
      ))}
      {next && (
        <OnboardingScreen.PrimaryCta
          onPress={() => OnboardingFlow.send(next)}
          testID="onboarding.stub.continue"
        >
          {next.type}
        </OnboardingScreen.PrimaryCta>
      )}
    </OnboardingScreen>
  );
}
