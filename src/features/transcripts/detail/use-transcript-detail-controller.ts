import { useLingui } from "@lingui/react/macro";
import { useLocalSearchParams, useRouter } from "expo-router";
import { useEffect } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { useDbRepos } from "#/src/db/provider";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import { getTranscriptShareFileName, shareTranscriptTextFile } from "#/src/services/transcripts/share-text";
import { buildTranscriptSearchMatches } from "../search/matches";
import type { TranscriptKind } from "./kind-detail";
import { useTranscriptDetailUiState } from "./ui-state";
import { useCallTranscriptDetailController } from "./use-call-transcript-detail-controller";
import { useLiveTranscriptDetailController } from "./use-live-transcript-detail-controller";

const logger = getLogger("transcript-detail");

const SHARED_AS = {
  call: { prefix: "Mavu-Call", subject: "Call Transcript" },
  live: { prefix: "Mavu-Live_Transcript", subject: "Live Transcribe Transcript" },
} as const;

export function useTranscriptDetailController() {
  const { t } = useLingui();
  const router = useRouter();
  const params = useLocalSearchParams<{ id?: string; type?: string }>();
  const id = params.id || undefined;
  const type: TranscriptKind = params.type === "live" ? "live" : "call";
  const user = useGetUser(({ id, name }) => ({ id, name })).data;
  const userId = user?.id;
  const { ready, callsRepo, messagesRepo, ltSessionsRepo, ltMessagesRepo } = useDbRepos();
  const [ui, dispatch] = useTranscriptDetailUiState();

  const call = useCallTranscriptDetailController({
    callsRepo,
    messagesRepo,
    id,
    userId,
    userName: user?.name,
    enabled: ready && type === "call",
  });
  const live = useLiveTranscriptDetailController({
    ltSessionsRepo,
    ltMessagesRepo,
    id,
    userId,
    enabled: ready && type === "live",
  });
  const { shareRows, hasRow, deleteTranscript, ...detail } = type === "call" ? call : live;
  const isLoading = !ready || !userId || detail.isLoading;
  const canShareTranscript = shareRows.length > 0;

  const { searchActive, searchQuery } = ui;
  const matches = buildTranscriptSearchMatches(detail.messages, searchQuery);
  const matchesCount = matches.length;
  const currentIndex = Math.min(ui.currentMatchIndex, matchesCount - 1);
  const currentMatchMessageId = matches[currentIndex]?.messageId;
  // biome-ignore lint/correctness/useExhaustiveDependencies: another match in the same message, or another query, pulses anew
  useEffect(() => {
    if (searchActive && currentMatchMessageId) dispatch({ type: "activeMatchPulseRequested" });
  }, [currentIndex, currentMatchMessageId, searchActive, searchQuery, dispatch]);

  const request =
    (action: "openMenu" | "closeMenu" | "enterSearch" | "exitSearch" | "clearSearch" | "scrollToBottom") =>
    () =>
      dispatch({ type: action });
  const closeMenu = request("closeMenu");

  return {
    ...ui,
    ...detail,
    id,
    type,
    isLoading,
    isNotFound: !isLoading && !hasRow,
    canShareTranscript,
    matchesCount,
    currentMatchNumber: currentIndex + 1,
    currentMatchMessageId,

    openMenu: request("openMenu"),
    closeMenu,
    enterSearch: request("enterSearch"),
    exitSearch: request("exitSearch"),
    clearSearch: request("clearSearch"),
    scrollToBottom: request("scrollToBottom"),
    handleSearchChange: (value: string) => dispatch({ type: "searchChanged", value }),
    goToPreviousMatch: () => dispatch({ type: "previousMatch", matchesCount }),
    goToNextMatch: () => dispatch({ type: "nextMatch", matchesCount }),

    async shareTranscript(): Promise<void> {
      if (!canShareTranscript) return;
      const { prefix, subject } = SHARED_AS[type];
      try {
        await shareTranscriptTextFile({
          context: "transcript-detail",
          fileName: getTranscriptShareFileName(prefix, detail.title || id),
          rows: shareRows,
          subject,
        });
      } catch (error) {
        logger.error("share transcript failed", { error, id, type });
        toast.error(t`Something went wrong`);
      }
    },
    renameTranscript(): void {
      closeMenu();
      if (id) router.navigate({ pathname: "/settings/transcripts/rename", params: { id, type } });
    },
    confirmDelete(): void {
      closeMenu();
      Alert.alert(t`Delete transcript?`, t`This transcript will be permanently deleted.`, [
        { text: t`Cancel`, style: "cancel" },
        {
          text: t`Delete`,
          style: "destructive",
          onPress: () => void deleteTranscript().catch(() => toast.error(t`Something went wrong`)),
        },
      ]);
    },
  };
}

export type TranscriptDetailController = ReturnType<typeof useTranscriptDetailController>;
