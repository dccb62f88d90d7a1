import { analytics } from "#/src/analytics/analytics";
import { clearUser, getLogger, logger, setUser } from "#/src/foundation/logger";
import { Sentry } from "../crash-reporting";

const analyticsLogger = getLogger("analytics");

/** Tells every observer of the app who uses it; null once nobody is signed in. */
export function identifyUser(user: { id: string; email?: string } | null): void {
  if (!user) {
    logger.clearContext(["user.id", "user.email"]);
    Sentry.setUser(null);
    clearUser();
    return;
  }
  const { id, email } = user;
  logger.setContext({ "user.id": id, ...(email && { "user.email": email }) });
  Sentry.setUser({ id, email });
  analytics.identify(id, {}).catch((error) => analyticsLogger.warn("identify failed", { error }));
  setUser(id, email);
}
