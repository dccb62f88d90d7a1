import { useState } from "react";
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

const select = (user: User) => deriveResumeContext(user);

/** A registration of somebody signed in starts from what the server says now, never from a cached record. */
export function useOnboardingResumeInput(): ResumeInput {
  const isSignedIn = useAuthRoutingStore(({ status }) => status === "authed");
  const [wasSignedOut, setWasSignedOut] = useState(!isSignedIn);
  if (!isSignedIn && !wasSignedOut) setWasSignedOut(true);
  const { data, isPending, isError, isFetchedAfterMount } = useGetUser(select, {
    enabled: isSignedIn,
    refetchOnMount: "always",
  });

  if (!isSignedIn) return { ready: true };
  if (data && isFetchedAfterMount && !isError) return { ready: true, input: { serverContext: data } };
  // Who signs in on these screens is already on the way; the code step tells the flow of the user.
  if (wasSignedOut) return { ready: true };
  const isWaiting = isPending || (!isFetchedAfterMount && !isError);
  return { ready: !isWaiting };
}
