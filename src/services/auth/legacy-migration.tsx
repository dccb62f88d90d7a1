// Stub: replaced by its owner.
import { useEffect } from "react";
import { authMigrationSettledActions } from "./migration-settled";

export function LegacyAuthMigrationBootstrap() {
  useEffect(() => authMigrationSettledActions.markSettled(), []);
  return null;
}
