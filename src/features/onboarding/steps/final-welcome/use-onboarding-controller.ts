import { useState } from "react";
import type { Logger } from "#/src/foundation/logger";
import { useAuthClient } from "#/src/services/auth/auth-client";

const REFUSED = "Something went wrong. Please try again.";
const NO_ANSWER = "Check your connection and try again.";

/** Marks the signed-in user's registration as completed. */
export function useOnboardingController({ logger }: { logger?: Logger } = {}) {
  const authClient = useAuthClient();
  const [loading, setLoading] = useState(false);
  const [error, setError] = useState<string>();

  /** Never rejects. */
  const completeOnboarding = async (): Promise<boolean> => {
    setError(undefined);
    setLoading(true);
    const startedAt = Date.now();
    logger?.info("onboarding completion update started");
    const failure = await update();
    setError(failure);
    setLoading(false);
    return failure === undefined;

    async function update(): Promise<string | undefined> {
      try {
        const result = await authClient.updateUser({ onboardingCompleted: true });
        const durationMs = Date.now() - startedAt;
        if (!result.error) {
          logger?.info("onboarding completion update succeeded", { durationMs });
          return undefined;
        }
        const errorMessage = result.error.message || REFUSED;
        logger?.warn("onboarding completion update returned error", {
          durationMs,
          errorMessage,
          hasServerMessage: Boolean(result.error.message),
        });
        return errorMessage;
      } catch (error) {
        logger?.warn("onboarding completion update threw", {
          durationMs: Date.now() - startedAt,
          err: error,
          userFacingErrorMessage: NO_ANSWER,
        });
        return `Failed to complete setup: ${NO_ANSWER}`;
      }
    }
  };

  return { completeOnboarding, loading, error };
}
