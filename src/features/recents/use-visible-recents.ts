import type { MessageDescriptor } from "@lingui/core";
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { useRecentCalls, useSoftDeleteUserCalls } from "#/src/api/queries/calls";
import { hasFailedToLoad } from "#/src/api/queries/reading";
import { useServiceProviders } from "#/src/api/queries/service-providers";
import { useGetUser } from "#/src/api/queries/user";
import type { RecentCallGroup, ServiceProvider } from "#/src/api/types";
import { toast } from "#/src/design-system/toast";
import { useDebugOverrides } from "#/src/foundation/debug";
import { applyDebugMockCount } from "./debug-mock-count";
import type { RecentsRow } from "./list-view/contract";
import { RECENTS_PHONE_TAG_LABELS, RECENTS_SUBTITLE_LABELS } from "./rows/labels";
import { selectRecents } from "./rows/select-recents";
import { buildServiceProviderLookups } from "./rows/service-provider-lookups";

const NO_CALLS: RecentCallGroup[] = [];
const NO_PROVIDERS: ServiceProvider[] = [];

function translate<Key extends string>(
  labels: Readonly<Record<Key, MessageDescriptor>>,
  t: (label: MessageDescriptor) => string,
) {
  const translated = Object.entries<MessageDescriptor>(labels).map(([key, label]) => [key, t(label)]);
  return Object.fromEntries(translated) as Record<Key, string>;
}

/** The call history. Calls that the user deletes disappear at once, and come back if the deletion fails. */
export function useVisibleRecents() {
  const { t } = useLingui();
  const history = useRecentCalls();
  const { data: groups = NO_CALLS } = history;
  const { data: providers = NO_PROVIDERS } = useServiceProviders();
  const { data: lineLabels } = useGetUser((user) => user.settings?.phone_number_labels);
  const { mockCount } = useDebugOverrides("recents");
  const { mutateAsync: deleteCalls } = useSoftDeleteUserCalls();
  const [hiddenIds, setHiddenIds] = useState<ReadonlySet<string>>(new Set());

  // Made after all hooks, since only then the React Compiler remembers it: a long history takes a while.
  const rows = selectRecents(
    groups,
    buildServiceProviderLookups(providers),
    lineLabels,
    translate(RECENTS_PHONE_TAG_LABELS, t),
    translate(RECENTS_SUBTITLE_LABELS, t),
  );
  const allRecents = applyDebugMockCount(rows, mockCount).filter(({ id }) => !hiddenIds.has(id));

  const hasFailed = hasFailedToLoad(history);

  const deleteRows = async (deleted: readonly RecentsRow[], isAll = false) => {
    const ids = new Set(deleted.map(({ id }) => id));
    const callSids = new Set(deleted.flatMap((row) => row.callSids));
    setHiddenIds((hidden) => new Set([...hidden, ...ids]));
    try {
      await deleteCalls({ body: { call_sids: [...callSids] }, isAll });
    } catch {
      setHiddenIds((hidden) => new Set([...hidden].filter((id) => !ids.has(id))));
      toast.error(t`Couldn't delete your calls. Please try again.`);
    }
  };

  return {
    allRecents,
    isLoading: history.isLoading,
    hasFailed,
    // `isFetching` is read only after a failure, since reading it re-renders the screen at every refresh.
    isRetrying: hasFailed && history.isFetching,
    retry: () => void history.refetch(),
    deleteByIds(ids: readonly string[]): void {
      const deleted = allRecents.filter(({ id }) => ids.includes(id));
      if (deleted.length > 0) void deleteRows(deleted);
    },
    clearAll: () => void deleteRows(allRecents, true),
  };
}
