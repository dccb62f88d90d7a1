/*
 * Gathers what the voicemail detail screen shows and does. The route gives the id, which leads to
 * a mock or a fetched voicemail; its number leads to the caller, its recording to the player, and
 * the id to the transcription. From these the hook returns plain values and press handlers. It
 * also marks an unread voicemail as read once it is there, and leaves the screen after a deletion.
 */
import { t } from "@lingui/core/macro";
import { useLocalSearchParams, useNavigation, useRouter } from "expo-router";
import { useEffect } from "react";
import { wait } from "#/packages/core/wait";
import {
  getVoicemailsListFromCache,
  useSetVoicemailReadStatus,
  useVoicemail,
} from "#/src/api/queries/voicemails";
import { Alert } from "#/src/design-system/alert";
import { toast } from "#/src/design-system/toast";
import { CallKind, startCall } from "#/src/features/calls";
import { getFirstRouteParamValue, useDetailsNavigator } from "#/src/features/contacts";
import { useDebugOverrides } from "#/src/foundation/debug";
import { openSupportNewMessage } from "#/src/foundation/external-links";
import { shareFile, writeShareFile } from "#/src/foundation/sharing";
import { formatPreferredTime } from "#/src/foundation/times/time-labels";
import { getVoicemailDebugMockById } from "../debug-mock-voicemails";
import { logger } from "../logger";
import { useVoicemailTranscriptionWithCache } from "../transcription/use-voicemail-transcription-with-cache";
import { useVoicemailDeletion } from "../use-voicemail-deletion";
import { getTranscriptionState } from "./transcription-state";
import { useCaller } from "./use-caller";
import { usePlayback } from "./use-playback";

/** After this time the screen closes, even if the backend hasn't confirmed the deletion yet. */
const LONGEST_DELETION_MS = 1000;
const ORIGIN = "voicemail-detail";

/**
 * Without a date the subtitle is empty. The day follows the device's locale, the time comes from
 * `formatPreferredTime`.
 */
function formatWhen(createdAt: string | undefined): string {
  if (!createdAt) return "";
  const date = new Date(createdAt).toLocaleDateString(undefined, {
    month: "short",
    day: "numeric",
    year: "numeric",
  });
  return `${date} ${t`at`} ${formatPreferredTime(createdAt)}`;
}

/** The voicemail whose id is in the address; `mock` is set if the debug sheet has made it up. */
function useShownVoicemail() {
  const params = useLocalSearchParams();
  const id = getFirstRouteParamValue(params.id) ?? "";
  const { mockCount } = useDebugOverrides("voicemail");
  const mock = getVoicemailDebugMockById(id, mockCount);
  // A mock is not fetched, and neither is an empty id.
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
  // Strictly false: a voicemail whose `read` is missing is left alone. As the effect depends on
  // this id and not on the object, a refetch that brings a new object doesn't send the request
  // again.
  const unreadId = !isMock && voicemail?.read === false ? voicemail.id : undefined;
  useEffect(() => {
    // `voicemail` may be older than the list, which knows whether it has been marked as read before.
    const listed = getVoicemailsListFromCache().find(({ id }) => id === unreadId);
    // A voicemail that isn't in the cached list is marked too.
    if (unreadId && !listed?.read) setReadStatus({ body: { id: unreadId, read: true } });
  }, [unreadId, setReadStatus]);
}

async function shareTranscription(id: string, text: string, displayName: string): Promise<void> {
  try {
    // Anything but letters, digits, `_` and `-` becomes `_`, so that the id can't add a folder or
    // a second extension: `a/b.1` turns into `a_b_1`.
    const path = await writeShareFile(`Mavu-Voicemail_${id.replace(/[^A-Za-z0-9_-]/g, "_")}.txt`, text);
    const subject = t`Voicemail from ${displayName}`;
    const status = await shareFile({ context: ORIGIN, path, mimeType: "text/plain", subject });
    // Other statuses end here silently. A failed share and a thrown error both go on to the toast
    // below.
    if (status !== "failed") return;
  } catch (error) {
    logger.warn("Failed to write the shared transcription", { error });
  }
  toast.error(t`Couldn't share the transcription. Please try again.`);
}

export function useVoicemailDetailController() {
  const router = useRouter();
  const { pushToDetail } = useDetailsNavigator();
  // `known` keeps the contact from the route, which spares `useCaller` the lookup if the contact's
  // id is in it.
  const { id, mock, query, voicemail, ...known } = useShownVoicemail();
  const from = voicemail?.from ?? "";
  const { displayName, contactId } = useCaller(from, known);
  const { deleteVoicemail } = useVoicemailDeletion();
  const navigation = useNavigation();
  useMarkRead(voicemail, mock !== undefined);

  const { retryRecording, ...playback } = usePlayback(voicemail, displayName, mock !== undefined);
  const transcription = useVoicemailTranscriptionWithCache(mock ? "" : id);
  // `||` turns null and an empty text into undefined, so sharing and the state see one kind of
  // missing text.
  const transcriptionText = (mock?.transcription_text ?? transcription.transcriptionText) || undefined;

  const deleteAndLeave = async () => {
    // A slow request goes on after this screen is closed. If it fails, a toast says so on any screen.
    const isGone = await Promise.race([deleteVoicemail(id), wait(LONGEST_DELETION_MS).then(() => true)]);
    // A deletion that reports false within the 1000 ms leaves the screen open. The focus check
    // keeps `back` from closing another screen if the user has moved on meanwhile.
    if (isGone && navigation.isFocused()) router.back();
  };

  // Both initial flags need a missing voicemail, so a failed refresh doesn't replace one that is
  // already shown.
  return {
    id,
    voicemail,
    isInitialLoading: !voicemail && query.isLoading,
    hasInitialError: !voicemail && query.isError,
    displayName,
    canOpenContactDetails: from !== "" && contactId !== undefined,
    subtitle: formatWhen(voicemail?.created_at),
    transcriptionText,
    transcriptionStatus: getTranscriptionState({
      voicemail,
      isRecordingUnavailable: playback.isRecordingUnavailable,
      status: mock ? "success" : transcription.status,
      text: transcriptionText,
    }),
    ...playback,
    handleTitlePress(): void {
      if (from && contactId) pushToDetail({ phoneNumber: from, contactId });
    },
    handleCallPress(): void {
      if (from) void startCall(CallKind.Relay, from, ORIGIN);
    },
    // Nothing is deleted until the second button of the alert is pressed.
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
    handleRetry: transcription.refetch,
    // With a recording id the audio is loaded again; without one the voicemail itself is fetched
    // again, since there is no recording to ask for.
    handleRetryRecording(): void {
      if (voicemail?.recording_id) retryRecording();
      else void query.refetch();
    },
    handleContactSupport: () => openSupportNewMessage(t`Hi, I need help with a voicemail transcription.`),
  };
}
