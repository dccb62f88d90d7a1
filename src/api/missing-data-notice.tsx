import { useLingui } from "@lingui/react/macro";
import { useQueryClient } from "@tanstack/react-query";
import { useEffect } from "react";
import { toast } from "#/src/design-system/toast";
import { NetworkError } from "./errors";

const TOAST_ID = "missing-data";

/** Tells once why a screen stays empty: nothing of it is stored yet, and the backend can't be reached. */
export function MissingDataNotice() {
  const queryCache = useQueryClient().getQueryCache();
  const { t } = useLingui();
  const message = t`No internet connection.`;

  useEffect(
    () =>
      queryCache.subscribe((event) => {
        if (event.type !== "updated" || event.action.type !== "failed") return;
        const { failureCount, error } = event.action;
        const { data, errorUpdateCount } = event.query.state;
        const isNews = failureCount === 1 && errorUpdateCount === 0;
        if (event.query.isActive() && data === undefined && isNews && error instanceof NetworkError) {
          toast.warning(message, { id: TOAST_ID });
        }
      }),
    [queryCache, message],
  );
  return null;
}
