import { useEffect, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import type { User } from "#/src/api/types";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { deriveResumeContext } from "../machine/resume-context";
import type { OnboardingServerContext } from "../machine/types";

interface ResumeInput {
  /** Whether the registration may start. */
  ready: boolean;
  input?: { serverContext: OnboardingServerContext };
}

/** How long the registration waits for the server before it starts without its answer. */
const PATIENCE_MS = 8_000;

const select = (user: User) => deriveResumeContext(user);

/** Turns true after `PATIENCE_MS` of waiting, since the screen stays empty until then. */
function useIsOutOfPatience(isWaiting: boolean): boolean {
  const [isOut, setIsOut] = useState(false);
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(() => setIsOut(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, [isWaiting]);
  return isOut;
}

/**
 * For a signed-in user, the registration starts with the answers that the server has now, never with a cached record.
 * If the server doesn't answer, it starts with the progress stored on the phone.
 */
export function useOnboardingResumeInput(): ResumeInput {
  const isSignedIn = useAuthRoutingStore(({ status }) => status === "authed");
  const [wasSignedOut, setWasSignedOut] = useState(!isSignedIn);
  if (!isSignedIn && !wasSignedOut) setWasSignedOut(true);
  const { data, isPending, isError, isFetchedAfterMount } = useGetUser(select, {
    enabled: isSignedIn,
    refetchOnMount: "always",
  });
  const isWaiting = isPending || (!isFetchedAfterMount && !isError);
  const isOutOfPatience = useIsOutOfPatience(isSignedIn && isWaiting);

  if (!isSignedIn) return { ready: true };
  if (data && isFetchedAfterMount && !isError) return { ready: true, input: { serverContext: data } };
  // After a sign-in on these screens, the registration is already running, and gets the answers from the code step.
  return { ready: wasSignedOut || !isWaiting || isOutOfPatience };
}
