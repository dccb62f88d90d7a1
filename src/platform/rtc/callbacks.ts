import type { MavuRtc } from "./contract";

type Registration = Extract<keyof MavuRtc, `on${string}`>;
type Callback<Name extends Registration> = Parameters<MavuRtc[Name]>[0];
type Callbacks = { [Name in Registration]?: Callback<Name> };

/** One callback for each event; a later registration replaces the former. */
export function createCallbacks() {
  const callbacks: Callbacks = {};
  const register =
    <Name extends Registration>(name: Name) =>
    (callback: Callback<Name>): void => {
      (callbacks as Record<Name, Callback<Name>>)[name] = callback;
    };
  const registrations: Pick<MavuRtc, Registration> = {
    onCallStateChanged: register("onCallStateChanged"),
    onCallHoldChanged: register("onCallHoldChanged"),
    onIncomingCallAnswered: register("onIncomingCallAnswered"),
    onIncomingCallRejected: register("onIncomingCallRejected"),
    onCallDurationChanged: register("onCallDurationChanged"),
    onMicrophoneMuteChanged: register("onMicrophoneMuteChanged"),
    onMicrophonePermissionMissing: register("onMicrophonePermissionMissing"),
    onAudioDevicesChanged: register("onAudioDevicesChanged"),
    onCaptionsStateChanged: register("onCaptionsStateChanged"),
    onCallReconnecting: register("onCallReconnecting"),
    onCallReconnected: register("onCallReconnected"),
    onCallReconnectFailed: register("onCallReconnectFailed"),
    onCallSetupFailed: register("onCallSetupFailed"),
    onParticipantsChange: register("onParticipantsChange"),
    onTranscriptionReceived: register("onTranscriptionReceived"),
    onMessageStatusChanged: register("onMessageStatusChanged"),
    onLanguageDetected: register("onLanguageDetected"),
    onLanguageDetectionCleared: register("onLanguageDetectionCleared"),
    onPipStateChanged: register("onPipStateChanged"),
  };
  return {
    registrations,
    emit<Name extends Registration>(name: Name, ...values: Parameters<Callback<Name>>): void {
      (callbacks[name] as ((...values: Parameters<Callback<Name>>) => void) | undefined)?.(...values);
    },
  };
}
