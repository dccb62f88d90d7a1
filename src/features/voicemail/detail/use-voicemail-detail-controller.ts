import { t } from "@lingui/core/macro";
import { useLocalSearchParams, useNavigation, useRouter } from "expo-router";
import { useEffect, useEffectEvent, useState } from "react";
import { wait } from "#/packages/core/wait";
import {
  getVoicemailsListFromCache,
  useSetVoicemailReadStatus,
  useVoicemail,
} from "#/src/api/queries/voicemails";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { CallKind, selectIsCallActive, startCall, useCallStore } from "#/src/features/calls";
import { getFirstRouteParamValue, useDetailsNavigator } from "#/src/features/contacts";
import { useDebugOverrides } from "#/src/foundation/debug";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { shareFile, writeShareFile } from "#/src/foundation/sharing";
import { formatPreferredTime } from "#/src/foundation/times/time-labels";
import { useRingerStore } from "#/src/platform/rtc/ringer";
import { getVoicemailDebugMockById } from "../debug-mock-voicemails";
import { logger } from "../logger";
import { useVoicemailPlayer } from "../player/use-voicemail-player";
import { useVoicemailTranscriptionWithCache } from "../transcription/use-voicemail-transcription-with-cache";
import { useVoicemailDeletion } from "../use-voicemail-deletion";
import { getPlaybackState } from "./playback-state";
import { getTranscriptionState } from "./transcription-state";
import { useCaller } from "./use-caller";
import { usePlaybackPosition } from "./use-playback-position";

const VOICEMAIL_PLAYBACK_SPEEDS = [0.5, 1, 1.2, 1.5, 2] as const;
const DEFAULT_PLAYBACK_SPEED = 1;
/** What takes longer looks as if nothing had happened. */
const LONGEST_DELETION_MS = 1000;
const ORIGIN = "voicemail-detail";

function formatWhen(createdAt: string | undefined): string {
  if (!createdAt) return "";
  const date = new Date(createdAt).toLocaleDateString(undefined, {
    month: "short",
    day: "numeric",
    year: "numeric",
  });
  return `${date} ${t`at`} ${formatPreferredTime(createdAt)}`;
}

/** The voicemail that the route names, and whether a developer made it up. */
function useShownVoicemail() {
  const params = useLocalSearchParams();
  const id = getFirstRouteParamValue(params.id) ?? "";
  const { mockCount } = useDebugOverrides("voicemail");
  const mock = getVoicemailDebugMockById(id, mockCount);
  const query = useVoicemail(id, { enabled: id !== "" && !mock });
  return {
    id,
    mock,
    query,
    voicemail: mock ?? query.data,
    contactId: getFirstRouteParamValue(params.contactId),
    contactDisplayName: getFirstRouteParamValue(params.contactDisplayName),
  };
}

function useMarkRead(voicemail: { id: string; read?: boolean } | undefined, isMock: boolean): void {
  const { mutate: setReadStatus } = useSetVoicemailReadStatus();
  const unreadId = !isMock && voicemail?.read === false ? voicemail.id : undefined;
  useEffect(() => {
    // An earlier opening may have marked it: the list knows.
    const listed = getVoicemailsListFromCache().find(({ id }) => id === unreadId);
    if (unreadId && !listed?.read) setReadStatus({ body: { id: unreadId, read: true } });
  }, [unreadId, setReadStatus]);
}

type Player = ReturnType<typeof useVoicemailPlayer>;

function usePlaybackSpeed({ isLoaded, setPlaybackRate }: Player) {
  const [index, setIndex] = useState<number>(VOICEMAIL_PLAYBACK_SPEEDS.indexOf(DEFAULT_PLAYBACK_SPEED));
  const speed = VOICEMAIL_PLAYBACK_SPEEDS[index] ?? DEFAULT_PLAYBACK_SPEED;
  // A player that was made anew starts at its own speed.
  const applySpeed = useEffectEvent(() => setPlaybackRate(speed));
  useEffect(() => {
    if (isLoaded) applySpeed();
  }, [isLoaded]);
  return {
    speed,
    next() {
      const nextIndex = (index + 1) % VOICEMAIL_PLAYBACK_SPEEDS.length;
      setIndex(nextIndex);
      setPlaybackRate(VOICEMAIL_PLAYBACK_SPEEDS[nextIndex] ?? DEFAULT_PLAYBACK_SPEED);
    },
  };
}

/** Nobody hears a message and a caller at once, or misses a call for a message. */
function usePauseDuringCalls({ pause }: Player): void {
  const isCallActive = useCallStore(selectIsCallActive);
  const isRinging = useRingerStore(({ ringing }) => ringing.length > 0);
  const isDisturbed = isCallActive || isRinging;
  const pauseNow = useEffectEvent(pause);
  useEffect(() => {
    if (isDisturbed) pauseNow();
  }, [isDisturbed]);
}

async function shareTranscription(id: string, text: string, displayName: string): Promise<void> {
  try {
    const path = await writeShareFile(`Mavu-Voicemail_${id.replace(/[^A-Za-z0-9_-]/g, "_")}.txt`, text);
    const subject = t`Voicemail from ${displayName}`;
    const status = await shareFile({ context: ORIGIN, path, mimeType: "text/plain", subject });
    if (status !== "failed") return;
  } catch (error) {
    logger.warn("Failed to write the shared transcription", { error });
  }
  toast.error(t`Couldn't share the transcription. Please try again.`);
}

export function useVoicemailDetailController() {
  const router = useRouter();
  const { pushToDetail } = useDetailsNavigator();
  const { id, mock, query, voicemail, ...known } = useShownVoicemail();
  const from = voicemail?.from ?? "";
  const { displayName, contactId } = useCaller(from, known);
  const { deleteVoicemail } = useVoicemailDeletion();
  const navigation = useNavigation();
  useMarkRead(voicemail, mock !== undefined);

  const recordingId = mock ? "" : (voicemail?.recording_id ?? "");
  const player = useVoicemailPlayer(recordingId, { title: displayName });
  const speed = usePlaybackSpeed(player);
  const { position, showScrub, showTarget } = usePlaybackPosition(player);
  usePauseDuringCalls(player);

  const isRecordingUnavailable =
    (voicemail !== undefined && !voicemail.recording_id) ||
    player.recordingState === "unavailable" ||
    player.error !== null;
  const playbackDisabled = !voicemail || isRecordingUnavailable || player.recordingState !== "available";
  const playPauseDisabled = playbackDisabled && !player.isPlaying;

  const transcription = useVoicemailTranscriptionWithCache(mock ? "" : id);
  const transcriptionText = (mock?.transcription_text ?? transcription.transcriptionText) || undefined;

  const whenPlayable =
    <Args extends unknown[]>(action: (...args: Args) => void) =>
    (...args: Args) => {
      if (!playbackDisabled) action(...args);
    };

  const deleteAndLeave = async () => {
    // A request that has to wait goes on without this screen; a refusal is told wherever the user is by then.
    const isGone = await Promise.race([deleteVoicemail(id), wait(LONGEST_DELETION_MS).then(() => true)]);
    if (isGone && navigation.isFocused()) router.back();
  };

  return {
    id,
    voicemail,
    isInitialLoading: !voicemail && query.isLoading,
    hasInitialError: !voicemail && query.isError,
    displayName,
    canOpenContactDetails: from !== "" && contactId !== undefined,
    subtitle: formatWhen(voicemail?.created_at),
    duration: (player.isLoaded && player.duration) || voicemail?.duration || 0,
    transcriptionText,
    transcriptionStatus: getTranscriptionState({
      voicemail,
      isRecordingUnavailable,
      status: mock ? "success" : transcription.status,
      text: transcriptionText,
    }),
    isRecordingUnavailable,
    playbackDisabled,
    playPauseDisabled,
    playbackSpeed: speed.speed,
    speakerOn: player.isSpeaker,
    currentTime: position,
    playbackState: getPlaybackState({
      isPlaying: player.isPlaying,
      isDisabled: playbackDisabled,
      isBuffering: player.isBuffering,
    }),

    handleTitlePress(): void {
      if (from && contactId) pushToDetail({ phoneNumber: from, contactId });
    },
    handleCallPress(): void {
      if (from) void startCall(CallKind.Relay, from, ORIGIN);
    },
    handlePlayPress: whenPlayable(() => {
      if (player.didFinish) showTarget(0);
      player.play();
    }),
    handlePausePress(): void {
      if (!playPauseDisabled) player.pause();
    },
    handleSpeedPress: whenPlayable(speed.next),
    handleSpeakerPress: whenPlayable(player.toggleSpeaker),
    handleDeletePress(): void {
      Alert.alert(t`Delete Voicemail`, t`Are you sure you want to delete this voicemail?`, [
        { text: t`Cancel`, style: "cancel" },
        {
          text: t`Delete`,
          style: "destructive",
          onPress: () => void deleteAndLeave(),
        },
      ]);
    },
    handleSharePress(): void {
      if (transcriptionText) void shareTranscription(id, transcriptionText, displayName);
    },
    handleSliderChange: whenPlayable(showScrub),
    handleSliderSlidingComplete: whenPlayable((seconds: number) => {
      player.seekTo(seconds);
      showTarget(seconds);
    }),
    handleRetry: transcription.refetch,
    handleRetryRecording(): void {
      if (voicemail?.recording_id) player.retryRecording();
      else void query.refetch();
    },
    handleContactSupport: () => openSupportNewMessage(t`Hi, I need help with a voicemail transcription.`),
  };
}
