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

/** As long as a phone without a network needs to find that out. */
const PATIENCE_MS = 8_000;

const select = (user: User) => deriveResumeContext(user);

/** A network that never answers would leave the screen blank for minutes. */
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
 * A registration of somebody signed in starts from what the server says now, never from a cached record. Without an
 * answer it goes on from what the phone has kept of it.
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
  // Who signs in on these screens is already on the way; the code step tells the flow of the user.
  return { ready: wasSignedOut || !isWaiting || isOutOfPatience };
}
