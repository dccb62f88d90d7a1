import { wait } from "#/packages/core/wait";
import { appState } from "#/src/platform/app-state";
import { MavuContactsModule } from "#/src/platform/contacts";
import { network } from "#/src/platform/network";
import { addNotificationReceivedListener, receivePush } from "#/src/platform/notifications";
import { MavuPermissions } from "#/src/platform/permissions";
import { randomUUID } from "#/src/platform/random-uuid";
import { report } from "#/src/platform/report";
import { API_URL } from "#/src/platform/service-address";
import { createAudioRoutes } from "./audio-routes";
import { createCallbacks } from "./callbacks";
import { setCarrierCodeDialer } from "./carrier-codes";
import {
  CallDirection,
  CallEndReason,
  CallError,
  type CallResult,
  CallState,
  CCState,
  type MavuRtc,
  type NativeCall,
  type SentMessage,
} from "./contract";
import { exposeLine } from "./controls";
import { receiveCall } from "./incoming-call";
import { LineConnection, LineError } from "./line-connection";
import { LINE_START_MS, type LineEvent, type LineEvents } from "./line-protocol";
import { createQualityReports } from "./quality";
import { onServiceTokenSource } from "./service-token";

interface LineCall extends NativeCall {
  onHold: boolean;
  muted: boolean;
  captions: boolean;
  /** The user's own name in the call. */
  identity: string;
  silenceRinger?: () => void;
}

/** How long hanging up waits for the service's answer: the line repeats the request by itself until it is heard. */
const SOON_MS = 300;

async function contactName(number: string): Promise<string | undefined> {
  const contact = await MavuContactsModule.lookupByPhone(number).catch(() => null);
  return contact?.displayName || undefined;
}

/** Calls over the local service's line, which also plays whoever is at the other end. */
export function createRtc(): MavuRtc {
  const calls = new Map<string, LineCall>();
  /** Calls that ended on this phone, though the line may hear of it later. */
  const over = new Set<string>();
  const { registrations, emit } = createCallbacks();
  const routes = createAudioRoutes((record) => emit("onAudioDevicesChanged", record));
  let incomingEnabled = false;
  /** The latest call that was started: the line may not have told of it yet. */
  let startedId = "";

  const live = () => [...calls.values()].filter((call) => call.state !== CallState.Ended);
  const inSetUp = () =>
    live().findLast(
      ({ direction, state }) => direction === CallDirection.Outgoing && state !== CallState.Connected,
    );
  /** For a call that has no id yet the app passes "" or a placeholder: the call in set-up is meant. */
  const find = (callId: string) => calls.get(callId) ?? inSetUp();
  const idOf = (callId: string) => find(callId)?.callId ?? startedId;

  function add(callId: string, direction: CallDirection): LineCall {
    const settings = { onHold: false, muted: false, captions: true, identity: "" };
    const call: LineCall = { callId, direction, state: CallState.Initiating, ...settings };
    calls.set(callId, call);
    return call;
  }

  const line = new LineConnection(`${API_URL.replace(/^http/, "ws")}/line`, {
    report,
    onEvent({ event, data }: LineEvent) {
      if (event !== "message" && "callId" in data && over.has(data.callId)) {
        // The service still has this call: the line was given up before it could tell of the end.
        if (event === "state" && data.state !== CallState.Ended) void tellEnd(data.callId);
        return;
      }
      (reactions[event] as (data: LineEvent["data"]) => void)(data);
    },
    onOpen: (isKnown) => {
      // The service was started anew, or has given the phone up.
      if (!isKnown) for (const call of live()) lose(call);
      for (const { callId } of live()) emit("onCallReconnected", callId);
      quality.warn([]);
    },
    onLost: () => {
      for (const { callId } of live()) emit("onCallReconnecting", callId, "network");
      quality.warn(["connection-lost"]);
    },
    onGivenUp: () => {
      for (const call of live()) {
        emit("onCallReconnectFailed", call.callId, "network");
        lose(call);
      }
    },
  });

  const quality = createQualityReports(
    () => live().map(({ callId }) => callId),
    () => line.request("check", null),
  );

  const isOver = (callId: string) => over.has(callId) || calls.get(callId)?.state === CallState.Ended;
  const tellEnd = (callId: string) => line.request("end", { callId }).catch(() => {});

  function ended(call: LineCall, endReason: CallEndReason): void {
    call.silenceRinger?.();
    Object.assign(call, { state: CallState.Ended, endReason });
    emit("onCallStateChanged", call.callId, CallState.Ended, endReason);
  }

  /** Ends a call because its line is lost. A caller who isn't answered yet may ring again once the line is back. */
  function lose(call: LineCall): void {
    const isWaiting = call.direction === CallDirection.Incoming && call.state === CallState.Ringing;
    ended(call, CallEndReason.Network);
    if (isWaiting) calls.delete(call.callId);
    else over.add(call.callId);
  }

  function letRing(call: LineCall): void {
    const { callId, otherSideNumber: number = "", displayName } = call;
    call.silenceRinger = receiveCall(
      {
        callId,
        number,
        displayName,
        isSecond: live().length > 1,
        answer: () => line.request("answer", { callId }),
        decline: () => void leave(callId, "reject"),
      },
      {
        onRinging: () => emit("onCallStateChanged", callId, CallState.Ringing, CallEndReason.None),
        onMicrophoneMissing: () => emit("onMicrophonePermissionMissing", callId),
      },
    );
  }

  async function reportMissingMicrophone(callId: string): Promise<void> {
    const status = await MavuPermissions.checkPermission("microphone");
    if (status !== "granted") emit("onMicrophonePermissionMissing", callId);
  }

  function onState({ callId, state, endReason, direction, number, ...names }: LineEvents["state"]): void {
    const incoming = direction === CallDirection.Incoming;
    if (!calls.has(callId) && incoming && !incomingEnabled) {
      if (state === CallState.Ringing) void line.request("reject", { callId }).catch(() => {});
      return;
    }
    const call = calls.get(callId) ?? add(callId, direction);
    Object.assign(call, {
      state,
      endReason,
      otherSideNumber: number,
      ...names,
      ...(incoming && { from: number }),
    });
    if (state === CallState.Ended) {
      ended(call, endReason);
      return;
    }
    if (incoming && state === CallState.Ringing) {
      letRing(call);
      return;
    }
    call.silenceRinger?.();
    emit("onCallStateChanged", callId, state, endReason);
    if (state === CallState.Connected) void reportMissingMicrophone(callId);
  }

  const reactions: { [Name in keyof LineEvents]: (data: LineEvents[Name]) => void } = {
    state: onState,
    setupFailed: ({ error }) => emit("onCallSetupFailed", error),
    answered: ({ callId }) => emit("onIncomingCallAnswered", callId),
    rejected: ({ callId }) => emit("onIncomingCallRejected", callId),
    hold({ callId, onHold }) {
      const call = calls.get(callId);
      if (call) call.onHold = onHold;
      emit("onCallHoldChanged", callId, onHold);
    },
    duration: ({ callId, seconds }) => emit("onCallDurationChanged", callId, seconds),
    participants: ({ callId, participants }) => emit("onParticipantsChange", callId, participants),
    caption({ callId, segment: { text, sender, segmentId, isFinal, trackId } }) {
      emit("onTranscriptionReceived", callId, text, sender, segmentId, isFinal, trackId);
    },
    message: (update) => emit("onMessageStatusChanged", update),
    captions({ callId, on }) {
      const call = calls.get(callId);
      if (call) call.captions = on;
      emit("onCaptionsStateChanged", callId, on ? CCState.ON : CCState.OFF);
    },
    language: ({ callId, tag, detected }) =>
      emit(detected ? "onLanguageDetected" : "onLanguageDetectionCleared", callId, tag),
    push: (message) => void receivePush(message),
    drop: ({ ms }) => line.drop(ms),
  };

  function setupFailure(error: unknown): CallResult {
    const reason = error instanceof LineError ? error.reason : "network";
    const refused = Object.values(CallError).find((code) => error instanceof Error && code === error.message);
    const code =
      refused ?? (reason === "unauthorized" ? CallError.AuthenticationFailed : CallError.NetworkError);
    emit("onCallSetupFailed", code);
    return { callId: "", error: code, endReason: CallEndReason.Error };
  }

  /** Ends or declines a call. For the user it is over within `SOON_MS`, even if the line can't tell the service yet. */
  async function leave(callId: string, how: "end" | "reject"): Promise<void> {
    if (isOver(callId)) return;
    const answer = line.request(how, { callId }).catch(() => {});
    if (how === "end" && line.openMs > 0) await Promise.race([answer, wait(SOON_MS)]);
    const call = calls.get(callId);
    if (call && !isOver(callId)) {
      if (how === "reject") emit("onIncomingCallRejected", callId);
      ended(call, CallEndReason.User);
    }
    over.add(callId);
  }

  async function endCall(asked: string): Promise<CallResult> {
    const callId = asked || (inSetUp()?.callId ?? startedId);
    await leave(callId, "end");
    return { callId, error: CallError.None, endReason: calls.get(callId)?.endReason ?? CallEndReason.User };
  }

  /**
   * Fails a call that doesn't ring in time, and has the service end it. After a lost connection the call may already
   * ring or be answered, so the line first has `LINE_START_MS` to tell of it.
   */
  const tooLateFor = (callId: string, withinMs: number): Promise<never> =>
    new Promise((_, reject) => {
      const check = () => {
        const call = calls.get(callId);
        if (over.has(callId) || (call && call.state !== CallState.Initiating)) return;
        const restMs = LINE_START_MS - line.openMs;
        if (restMs > 0) {
          setTimeout(check, restMs);
          return;
        }
        void tellEnd(callId);
        over.add(callId);
        if (call) ended(call, CallEndReason.Network);
        else reject(new LineError("network", "The line doesn't answer"));
      };
      setTimeout(check, withinMs);
    });

  /** The phone gives each message its id, so that a repeated request isn't delivered twice. */
  async function send(
    asked: string,
    request: (message: { callId: string; messageId: string }) => Promise<void>,
  ): Promise<SentMessage> {
    const callId = idOf(asked);
    const messageId = randomUUID();
    await request({ callId, messageId });
    return { messageId, sender: calls.get(callId)?.identity ?? "" };
  }

  onServiceTokenSource((source) => {
    line.setTokenSource(source);
    // The next line doesn't know these calls and won't report their end.
    if (!source) for (const call of live()) lose(call);
  });
  let lastNetwork: string | null | undefined = null;
  network.onChange(({ isConnected, type }) => {
    if (isConnected && type !== lastNetwork) line.changeNetwork();
    lastNetwork = isConnected ? type : null;
  });
  // When the app comes to the front or a push arrives, a dead line is to be noticed at once.
  appState.onChange((state) => state === "active" && line.check());
  addNotificationReceivedListener(() => line.check());
  setCarrierCodeDialer((code) => line.request("code", { code }));

  exposeLine(line, routes, () => live().findLast(({ state }) => state === CallState.Ringing)?.callId ?? "");

  return {
    async startCall(token, e164, { withinMs = LINE_START_MS }) {
      const callId = randomUUID();
      startedId = callId;
      line.offerToken(token);
      try {
        const isTaken = line.request("start", { callId, to: e164 }, withinMs);
        await Promise.race([isTaken, tooLateFor(callId, withinMs)]);
        if (!calls.has(callId) && !over.has(callId))
          add(callId, CallDirection.Outgoing).otherSideNumber = e164;
        return { callId, error: CallError.None, endReason: CallEndReason.None };
      } catch (error) {
        over.add(callId);
        return setupFailure(error);
      }
    },
    endCall,
    async endAllCalls() {
      await Promise.all(live().map(({ callId }) => endCall(callId)));
    },
    holdCall: (callId) => line.request("hold", { callId: idOf(callId) }),
    resumeCall: (callId) => line.request("resume", { callId: idOf(callId) }),
    // Nothing to fetch: after a break, the line itself brings the captions that the phone has missed.
    getTranscriptHistory: async () => [],
    sendChatMessage: (callId, text) => send(callId, (message) => line.request("chat", { ...message, text })),
    sendDTMF: (callId, digit) => send(callId, (message) => line.request("tone", { ...message, digit })),
    sendKeyboardTyping: (callId, text) => line.request("typing", { callId: idOf(callId), text }),
    async setMicrophoneMuted(callId, muted) {
      const call = find(callId);
      await line.request("mute", { callId: call?.callId ?? "", muted });
      if (!call) return;
      call.muted = muted;
      emit("onMicrophoneMuteChanged", call.callId, muted);
    },
    setCaptionsState: (callId, state) =>
      line.request("captions", { callId: idOf(callId), on: state === CCState.ON }),
    selectAudioDevice: async (id) => routes.select(id),
    changeLanguage: (callId, tag) => line.request("language", { callId: idOf(callId), tag }),
    addParticipant: (callId, to) => line.request("invite", { callId: idOf(callId), to }),
    async lookupContact(number) {
      const name = await contactName(number);
      return name ? { name } : null;
    },

    getCall: (callId) => calls.get(callId) ?? null,
    getCalls: () => [...calls.values()],
    getAudioDevices: routes.record,
    clearCall: (callId) => void calls.delete(callId),
    setCallsEnabled: (enabled) => {
      incomingEnabled = enabled;
    },
    isCallOnHold: (callId) => find(callId)?.onHold ?? false,
    isMicrophoneMuted: (callId) => find(callId)?.muted ?? false,
    getCaptionsState: (callId) => (find(callId)?.captions === false ? CCState.OFF : CCState.ON),
    getVoIPToken: () => undefined,

    ...quality.listeners,
    ...registrations,
  };
}
