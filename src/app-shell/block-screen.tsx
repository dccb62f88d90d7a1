import { useState } from "react";
import { refetchUser, useGetUser } from "#/src/api/queries/user";
import { useDebugOverrides } from "#/src/foundation/debug";
import { logger } from "#/src/foundation/logger";
import { useSignOut } from "#/src/foundation/sign-out";
import type { BlockReason } from "#/src/services/device/access-guard";
import { refreshCarrierInfo } from "#/src/services/device/carrier";
import { refetchCurrentDeviceBlocked } from "#/src/services/device/registration";
import { BlockedView } from "./blocked-view";

/** Stands in for the whole app while the access guard refuses the user or the phone. */
export function BlockScreen({ reason }: { reason: Exclude<BlockReason, "none"> }) {
  const { data: serverReason } = useGetUser((user) => user.suspension_reason);
  const overrides = useDebugOverrides("scam-detection");
  const signOut = useSignOut();
  const [retrying, setRetrying] = useState(false);
  const [signingOut, setSigningOut] = useState(false);

  const forcedReason =
    overrides.forceReason === "suspended" && typeof overrides.suspensionReason === "string"
      ? overrides.suspensionReason.trim()
      : "";

  const retry = async () => {
    setRetrying(true);
    refreshCarrierInfo();
    await Promise.all([refetchUser({ throwOnError: true }), refetchCurrentDeviceBlocked()]).catch((error) =>
      logger.warn("blocked-view retry failed", { error }),
    );
    setRetrying(false);
  };

  const logOut = async () => {
    if (signingOut) return;
    setSigningOut(true);
    await signOut({ skipDeviceSignOut: true }).catch((error) =>
      logger.warn("blocked-view sign out failed", { error }),
    );
    setSigningOut(false);
  };

  return (
    <BlockedView
      reason={reason}
      suspensionReason={forcedReason || serverReason}
      retrying={retrying}
      signingOut={signingOut}
      onRetry={retry}
      onLogOut={logOut}
    />
  );
}
