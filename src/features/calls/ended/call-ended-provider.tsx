import { t } from "@lingui/core/macro";
import { type ReactNode, useEffect, useEffectEvent, useState } from "react";
import { View } from "react-native";
import { useGetUser } from "#/src/api/queries/user";
import { hexToRgbTriplet } from "#/src/design-system/hex-to-rgb-triplet";
import { useTheme } from "#/src/design-system/theme";
import { toast } from "#/src/design-system/toast";
import { getInitialInsets } from "#/src/platform/window";
import { EmergencyOrigin } from "../engine/emergency-number";
import { isConferenceCall } from "../engine/participant-names";
import { startCall } from "../engine/start-call";
import { useCallStore } from "../engine/store";
import { type CallEntry, MessageKind } from "../engine/types";
import { callEndedAccessoryRegistry, selectCallEndedAccessories } from "./accessories/registry";
import type {
  CallEndedAccessoryContext,
  CallEndedAccessoryId,
  CallEndedAccessorySelection,
} from "./accessories/types";
import { useCallEndedAccessoryContext } from "./accessories/use-accessory-context";
import { CallEndedContext } from "./call-ended-context";
import { getCallTitle } from "./call-title";
import { dismissEndedCall } from "./dismiss-call";
import { getNumberToCallBack } from "./failed-call";
import { logger } from "./logger";
import { hasShareableCallEndedTranscript, shareCallEndedTranscript } from "./transcript-share";

const LEAST_INSET = 24;
const MARGIN = 12;

/** Keeps the first selection, even of no exclusive accessory: a later one would move buttons as the user presses. */
function useKeptSelection(context: CallEndedAccessoryContext): CallEndedAccessorySelection {
  const selection = selectCallEndedAccessories(callEndedAccessoryRegistry, context);
  const [keptId, setKeptId] = useState<CallEndedAccessoryId | null>();
  const keep = useEffectEvent(() => {
    if (keptId !== undefined) return;
    setKeptId(selection.exclusiveId);
    callEndedAccessoryRegistry.find(({ id }) => id === selection.exclusiveId)?.onSelected?.(context);
  });
  const { isExclusiveReady } = selection;
  useEffect(() => {
    if (isExclusiveReady) keep();
  }, [isExclusiveReady]);
  // Also while data is fetched again: the user may be typing in the accessory.
  return keptId === undefined ? selection : { ...selection, exclusiveId: keptId, isExclusiveReady: true };
}

async function share(call: Parameters<typeof shareCallEndedTranscript>[0]): Promise<void> {
  try {
    if ((await shareCallEndedTranscript(call)) !== "failed") return;
  } catch (error) {
    logger.warn("failed to write the call-ended transcript", { callId: call.callId, error });
  }
  toast.error(t`Something went wrong`);
}

export function CallEndedProvider({
  activeEntry,
  children,
}: {
  activeEntry: CallEntry;
  children?: ReactNode;
}) {
  const { callKind, callResult, draft, messages, participants } = activeEntry;
  const activeCallId = useCallStore((state) => state.activeCallId);
  const { data: localUser } = useGetUser(({ id, name }) => ({ id, name }));
  const accessoryContext = useCallEndedAccessoryContext(activeEntry);
  const { background } = useTheme().tokens.colors;
  const [insets] = useState(getInitialInsets);

  const canShareTranscript = hasShareableCallEndedTranscript(messages.values());
  const callTitle = getCallTitle(activeEntry);

  const handleSharePress = () => {
    if (!canShareTranscript) return;
    const callId = activeCallId ?? (callResult.callId || "call-ended");
    void share({
      callId,
      callTitle,
      localUserId: localUser?.id,
      localUserName: localUser?.name,
      messages: messages.values(),
      participants,
    });
  };

  const handleCallBackPress = () => {
    const number = getNumberToCallBack(activeEntry);
    if (activeCallId === null || !number) return;
    const options = { replaceActiveEndedCallId: activeCallId, draft };
    void startCall(callKind, number, EmergencyOrigin.CallEnded, options);
  };

  return (
    <CallEndedContext
      value={{
        activeEntry,
        accessoryContext,
        accessories: useKeptSelection(accessoryContext),
        canShareTranscript,
        callTitle,
        fadeRgb: hexToRgbTriplet(background.neutral.weak),
        handleCallBackPress,
        handleDismissPress: dismissEndedCall,
        handleSharePress,
        localUserId: localUser?.id,
        messages: [...messages.values()].filter(({ kind }) => kind !== MessageKind.System),
        showSpeakerTitles: isConferenceCall(participants),
      }}
    >
      <View
        className="flex-1 items-center gap-4 px-6"
        style={{
          paddingTop: Math.max(insets?.top ?? 0, LEAST_INSET) + MARGIN,
          paddingBottom: Math.max(insets?.bottom ?? 0, LEAST_INSET) + MARGIN,
        }}
      >
        {children}
      </View>
    </CallEndedContext>
  );
}
