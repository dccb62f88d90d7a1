import { useLingui } from "@lingui/react/macro";
import { useQuery, useQueryClient } from "@tanstack/react-query";
import { useLocalSearchParams } from "expo-router";
import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { useGetUser } from "#/src/api/queries/user";
import { useDbRepos } from "#/src/db/provider";
import { useDeferredInputFocus } from "#/src/design-system/focus";
import { toast } from "#/src/design-system/toast";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import { useChangeConsentSheetTopPadding } from "#/src/features/compliance";
import type { TranscriptKind } from "../detail/kind-detail";
import { formatCallTitle, formatLtTitle } from "../presentation";
import { renameTranscript, renameTranscriptRowQueryKey } from "./rename-transcript";

interface Renamed {
  type: TranscriptKind;
  id: string | undefined;
  userId: string | undefined;
}

/** The title as the screens show it; null when there is no such transcript of this user. */
function useCurrentTitle({ type, id, userId }: Renamed) {
  const { ready, callsRepo, ltSessionsRepo } = useDbRepos();
  const { data, isLoading } = useQuery({
    queryKey: renameTranscriptRowQueryKey(type, userId, id ?? ""),
    queryFn: async () => {
      if (!id || !userId) throw new Error("useRenameTranscriptSheetController requires id and userId");
      if (type === "live") {
        const session = await ltSessionsRepo.getById(id);
        return session?.userId === userId ? { title: formatLtTitle(session) } : null;
      }
      const call = await callsRepo.getById(id);
      return call?.userUid === userId ? { title: formatCallTitle(call) } : null;
    },
    networkMode: "always",
    gcTime: 0,
    enabled: ready && Boolean(id && userId),
  });
  return { title: data?.title, isLoading: !ready || !userId || isLoading };
}

export function useRenameTranscriptSheetController() {
  const { t } = useLingui();
  const goBack = useGoBack();
  const queryClient = useQueryClient();
  const { callsRepo, ltSessionsRepo } = useDbRepos();
  const params = useLocalSearchParams<{ id?: string; type?: string }>();
  const id = params.id || undefined;
  const type: TranscriptKind = params.type === "live" ? "live" : "call";
  const userId = useGetUser((user) => user.id).data;
  const { title: currentTitle, isLoading } = useCurrentTitle({ type, id, userId });

  const inputRef = useRef<TextInput>(null);
  const isMounted = useIsMounted();
  const [value, setValue] = useState("");
  const [isInitialised, setInitialised] = useState(false);
  const [submitting, setSubmitting] = useState(false);
  const isFound = !isLoading && currentTitle !== undefined;

  // Once: what the user types is never written over.
  if (!isInitialised && isFound) {
    setValue(currentTitle);
    setInitialised(true);
  }
  useDeferredInputFocus(inputRef, { enabled: isInitialised && isFound });

  const handleSubmit = async () => {
    const title = value.trim();
    if (!title || !id || submitting || !isFound) return;
    setSubmitting(true);
    try {
      await renameTranscript({ callsRepo, ltSessionsRepo, queryClient, id, title, type, userId });
    } catch {
      toast.error(t`Something went wrong`);
      setSubmitting(false);
      return;
    }
    if (!isMounted.current) return;
    setSubmitting(false);
    goBack();
  };

  return {
    sheetTitle: t`Rename transcript`,
    topPadding: useChangeConsentSheetTopPadding(),
    screenOptions: { gestureEnabled: !submitting },
    inputRef,
    value,
    submitting,
    saveDisabled: !value.trim() || submitting || !isFound,
    handleValueChange: setValue,
    handleSubmit: () => void handleSubmit(),
    close(): void {
      if (!submitting) goBack();
    },
  };
}
