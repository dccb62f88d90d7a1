/*
 * Checks once for a sign-out still marked as pending and, if there is one, runs the whole sign-out
 * sequence again, rendering nothing.
 */
import { useEffect } from "react";
import { getLogger } from "#/src/foundation/logger";
import { signOut } from "#/src/foundation/sign-out";
import { isSignOutPending } from "./storage";

const logger = getLogger("resume-sign-out");

/**
 * Kept in the module and not in a ref, so mounting the component again doesn't start a second
 * sign-out.
 */
let hasChecked = false;

/** Finishes a sign-out that was interrupted when the app was closed. */
export function ResumeInterruptedSignOut() {
  useEffect(() => {
    if (hasChecked) return;
    hasChecked = true;
    if (!isSignOutPending()) return;
    logger.info("interrupted sign-out detected — resuming full sign-out");
    signOut().catch((error) => logger.error("interrupted sign-out resume failed", { error }));
  }, []);
  return null;
}
