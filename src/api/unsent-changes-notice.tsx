import { useLingui } from "@lingui/react/macro";
import { useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { toast } from "#/src/design-system/toast";
import { waitsForNetwork } from "./create-query-client";

const TOAST_ID = "unsent-changes";

/** Tells when a change has to wait for the network; it is sent by itself later. */
export function UnsentChangesNotice() {
  const mutationCache = useQueryClient().getMutationCache();
  const { t } = useLingui();
  const message = t`No internet connection. Your change will be sent once you're back online.`;

  useEffect(
    () =>
      mutationCache.subscribe((event) => {
        if (waitsForNetwork(event)) toast.warning(message, { id: TOAST_ID });
      }),
    [mutationCache, message],
  );
  return null;
}
