/*
 * Puts the app's call store next to what the native line reports, so that differences between them
 * can be seen. Store values and microphone permission update through their hooks, and quality
 * warnings and statistics arrive through listeners. The push token is read once at mount, and the
 * native call list only when its button is pressed. Sections about a live call depend on
 * selectActiveCall finding one.
 */
import { useEffect, useState } from "react";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { type CallEntry, selectActiveCall, useCallStore } from "#/src/features/calls";
import { formatDuration } from "#/src/foundation/times/format-duration";
import { type CallStats, MavuRtc, type NativeCall } from "#/src/platform/rtc";
import { usePermissionsStore } from "#/src/services/permissions";
import { DebugPage, DebugRow, DebugSection, yesOrNo } from "../kit";

/**
 * Characters of the push token that are shown before the dots; the rest stays off the screen.
 */
const TOKEN_START = 24;
const ID_START = 8;

/**
 * Catches what read throws while it runs. If read returned a promise, a later rejection would not
 * be caught, so it suits synchronous native calls.
 */
function tryGet<Value>(read: () => Value, fallback: Value): Value {
  try {
    return read();
  } catch {
    return fallback;
  }
}

/** What the line reports by itself while the page is there. */
function useLineReports() {
  // An empty list reads as "Good" during a call, and so does the time before the first report. The
  // statistics start undefined instead, which keeps their section hidden until a report comes in.
  const [warnings, setWarnings] = useState<readonly string[]>([]);
  const [stats, setStats] = useState<CallStats>();
  // Subscribes once per mount. The call id is ignored, so the latest report replaces the one
  // before, whichever call it belongs to. On unmount each listener is removed with the handle its
  // own registration returned; otherwise they would go on setting state for a page that is gone.
  useEffect(() => {
    const quality = MavuRtc.addQualityWarningsChangedListener((_callId, next) => setWarnings(next));
    const statistics = MavuRtc.addCallStatsChangedListener((_callId, next) => setStats(next));
    return () => {
      MavuRtc.removeQualityWarningsChangedListener(quality);
      MavuRtc.removeCallStatsChangedListener(statistics);
    };
  }, []);
  return { warnings, stats };
}

const ActiveCall = ({ call }: { call: CallEntry }) => (
  <DebugSection title={`Active Call: ${call.state.toUpperCase()}`}>
    <DebugRow label="Direction" value={call.direction ?? "unknown"} />
    <DebugRow label="Other Side" value={call.otherSideNumber} />
    {call.displayName ? <DebugRow label="Display Name" value={call.displayName} /> : null}
    <DebugRow label="Call Kind" value={call.callKind} />
    <DebugRow label="Duration" value={formatDuration(call.elapsed)} />
    <DebugRow label="Muted" value={yesOrNo(call.mute)} />
    <DebugRow label="On Hold" value={yesOrNo(call.isOnHold)} />
    <DebugRow label="CC Enabled" value={yesOrNo(call.ccEnabled)} />
    <DebugRow label="Reconnecting" value={yesOrNo(call.isReconnecting)} />
    <DebugRow label="Messages" value={String(call.messages.size)} />
    <DebugRow label="Partial Messages" value={String(call.partialMessagesCount)} />
    <DebugRow label="Participants" value={String(call.participants.size)} />
    <DebugRow label="Last Segment ID" value={call.lastSegmentId ?? "none"} />
    <DebugRow label="Has Shown Screen" value={yesOrNo(call.hasShownCallScreen)} />
  </DebugSection>
);

/** What the line doesn't measure has no row. */
const Measured = ({ label, value }: { label: string; value?: string | number }) =>
  value === undefined ? null : <DebugRow label={label} value={String(value)} />;

/**
 * Either side may be missing, and its rows then vanish, because undefined reaches Measured. Zero
 * is a measurement and keeps its row: a jitter of 0 shows as "0.0 ms". Round trip time is rounded
 * to whole milliseconds, so 41.6 becomes "42 ms", and an audio level of 0.12345 becomes "0.123".
 */
const LiveStats = ({ stats: { localAudioStats: local, remoteAudioStats: remote } }: { stats: CallStats }) => (
  <DebugSection title="Live Stats">
    <Measured label="RTT" value={local && `${local.roundTripTime.toFixed(0)} ms`} />
    <Measured
      label="Jitter"
      value={local?.jitter === undefined ? undefined : `${local.jitter.toFixed(1)} ms`}
    />
    <Measured label="Packets Sent" value={local?.packetsSent} />
    <Measured label="Packets Lost" value={local?.packetsLost} />
    <Measured label="Audio Level" value={remote?.audioLevel.toFixed(3)} />
    <Measured label="Packets Received" value={remote?.packetsReceived} />
  </DebugSection>
);

function NativeSnapshot({ storeCalls }: { storeCalls: number }) {
  // Undefined means the button hasn't been pressed yet, and no rows appear. An empty list means it
  // was pressed and gave no calls or threw. The list stays as fetched while storeCalls keeps
  // moving, so the verdict can change without a press. It compares counts: 2 native calls against
  // 1 in the store gives "DIVERGED", and 1 against 1 gives "Yes" whatever their ids.
  const [calls, setCalls] = useState<readonly NativeCall[]>();
  return (
    <DebugSection title="Native Snapshot">
      <Button
        variant="neutral"
        aria-label="Refresh native call snapshot"
        accessibilityHint="Fetches the current calls from the native module to compare them with the app's call store"
        onPress={() => setCalls(tryGet(() => MavuRtc.getCalls(), []))}
      >
        <Text variant="body2High">Refresh from Native</Text>
      </Button>
      {calls ? (
        <>
          <DebugRow label="Native Calls" value={String(calls.length)} />
          <DebugRow label="Store Calls" value={String(storeCalls)} />
          <DebugRow label="In Sync" value={calls.length === storeCalls ? "Yes" : "DIVERGED"} />
          {calls.map(({ callId, state, direction }) => (
            <DebugRow
              key={callId}
              label={`  ${callId.slice(0, ID_START)}...`}
              value={`${state} ${direction}`}
            />
          ))}
        </>
      ) : null}
    </DebugSection>
  );
}

/** The app's belief about its calls beside what the line says. */
export function DebugRtcTab() {
  // The initializer runs at mount, so a token that arrives later shows up once the tab is opened
  // afresh. A read that throws looks the same as having no token: "Not registered".
  const [token] = useState(() => tryGet(() => MavuRtc.getVoIPToken(), undefined));
  const { warnings, stats } = useLineReports();
  // An empty id is shown as "none", just like a missing one, because the row tests for truthiness.
  const activeCallId = useCallStore((state) => state.activeCallId);
  // The size is selected rather than the map, so the tab gets a plain number to compare, and the
  // same number goes to NativeSnapshot as the store's side.
  const callCount = useCallStore((state) => state.calls.size);
  const pendingIncomingCallId = useCallStore((state) => state.pendingIncomingCallId);
  const call = useCallStore(selectActiveCall);
  const microphone = usePermissionsStore((state) => state.statuses.microphone);
  // Worked out even without a call, but the row then shows "N/A", so warnings left from an ended
  // call aren't taken for current ones.
  const quality = warnings.length > 0 ? warnings.join(", ") : "Good";
  return (
    <DebugPage>
      <DebugSection title="VoIP Push">
        <DebugRow label="Token" value={token ? `${token.slice(0, TOKEN_START)}...` : "Not registered"} />
      </DebugSection>
      <DebugSection title="Call Store">
        <DebugRow label="Active Call ID" value={activeCallId || "none"} />
        <DebugRow label="Calls in Map" value={String(callCount)} />
        <DebugRow label="Pending Incoming" value={pendingIncomingCallId || "none"} />
      </DebugSection>
      {call ? <ActiveCall call={call} /> : null}
      <DebugSection title="Connection Quality">
        <DebugRow label="Warnings" value={call ? quality : "N/A"} />
      </DebugSection>
      {stats && call ? <LiveStats stats={stats} /> : null}
      <NativeSnapshot storeCalls={callCount} />
      {call ? null : (
        <DebugSection title="Call Status">
          <DebugRow label="Status" value="No active calls" />
        </DebugSection>
      )}
      <DebugSection title="Permissions">
        <DebugRow label="Microphone" value={microphone} />
      </DebugSection>
    </DebugPage>
  );
}
