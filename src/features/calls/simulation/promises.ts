import type { Call } from "#/server/line/call";
import { MavuRtc } from "#/src/platform/rtc";
import { LINE_START_MS } from "#/src/platform/rtc/line-protocol";
import { type IncomingCall, useRingerStore } from "#/src/platform/rtc/ringer";
import { isPendingOutgoingCallId } from "../engine/call-ids";
import { isEmergency, selectIsCallingForHelp } from "../engine/emergency-call";
import { isOver } from "../engine/selectors";
import { useCallStore } from "../engine/store";
import { type CallStoreState, MessageKind } from "../engine/types";
import { getShown, isCallShown, useRoute } from "./screen";
import { nameOf, time, world } from "./world";

/** How long screen and line may differ on a good network. */
const AGREE_MS = 4000;
const TICK_MS = 250;

/** The texts of each call as they were last on the screen, by the call's id. */
let transcripts = new Map<string, string[]>();

function followTranscripts({ calls }: CallStoreState): void {
  for (const [callId, { messages, startTime }] of calls) {
    const said = [...messages.values()].flatMap(({ kind, text }) =>
      kind === MessageKind.System ? [] : text,
    );
    if (startTime !== undefined) transcripts.set(callId, said);
  }
}

/** While the user is calling 911, the app declines other callers: that is as if the user had done so. */
function excuseRefusals(_now: unknown, { ringing: before }: { ringing: readonly IncomingCall[] }): void {
  if (!selectIsCallingForHelp(useCallStore.getState())) return;
  for (const { callId, number } of before) if (!isEmergency(number)) world.letGo.add(callId);
}

function checkThatUserLetGo(callId: string): void {
  if (!world.letGo.has(callId))
    world.story.wrong(`The app lets go of ${nameOf(callId)}, though the user didn't`);
}

/** Called by the service just before a call ends. */
export function followEnd(call: Call): void {
  if (call.endReason !== "user") world.wantsHelp &&= !call.isForHelp;
  else if (call.isWaitingForUser) checkThatUserLetGo(call.id);
}

export function watchApp(): void {
  useCallStore.subscribe(followTranscripts);
  useRingerStore.subscribe(excuseRefusals);
  const { endCall } = MavuRtc;
  MavuRtc.endCall = (callId) => {
    // The app may end a call that was answered just before the user called 911, and that isn't shown yet.
    const isInTheWay = selectIsCallingForHelp(useCallStore.getState()) && !transcripts.has(callId);
    if (MavuRtc.getCall(callId)?.state === "connected" && !isInTheWay) checkThatUserLetGo(callId);
    return endCall(callId);
  };
}

const describe = (callId: string, isOnHold: boolean) => `${nameOf(callId)}${isOnHold ? ", on hold" : ""}`;
const describeRinging = ({ callId }: { callId: string }) => `${nameOf(callId)}, ringing`;

const getCallsOnLine = (): string[] =>
  MavuRtc.getCalls().flatMap((call) => {
    const { callId, direction, state } = call;
    if (state === "ended") return [];
    if (direction === "incoming" && state === "ringing") return describeRinging(call);
    return describe(callId, MavuRtc.isCallOnHold(callId));
  });

function getCallsOnScreen(): string[] {
  const { calls, activeCallId } = useCallStore.getState();
  const shown = [...calls].filter(
    ([callId, { isOnHold }]) => isOnHold || (callId === activeCallId && isCallShown()),
  );
  return [
    ...useRingerStore.getState().ringing.map(describeRinging),
    ...shown.map(
      ([callId, { callResult, isOnHold, isReconnecting }]) =>
        describe(callResult.callId || callId, isOnHold) + (isReconnecting ? ", reconnecting" : ""),
    ),
  ];
}

/** Whether 911 is on the line, called by the user or calling back. */
const isHelpHeard = (call: Call): boolean =>
  call.isLive && !call.onHold && (call.isForHelp || (call.isFromHelp && !call.isWaitingForUser));

/** Differences that are faults only if they last. */
function* findAmiss(): Generator<string> {
  const [onLine, onScreen] = [getCallsOnLine(), getCallsOnScreen()];
  for (const call of onLine) if (!onScreen.includes(call)) yield `Only the line has ${call}`;
  for (const call of onScreen) if (!onLine.includes(call)) yield `Only the screen has ${call}`;
  if (onLine.length > 0 && onLine.every((call) => call.endsWith("on hold")) && !world.mayStayOnHold)
    yield `${onLine}, and nobody else is there`;
  const { calls, activeCallId } = useCallStore.getState();
  for (const [callId, call] of calls)
    if (isOver(call) && callId !== activeCallId) yield `${nameOf(callId)} is over, and stays in memory`;
  if (world.wantsHelp && ![...world.served.values()].some(isHelpHeard))
    yield "The user has called for help, and doesn't get it";
}

/** Whether the network or a call that is just starting may still explain any difference. */
function isUnsettled(): boolean {
  const { network, isBehind, hasCallNotice } = world;
  const { activeCallId, pendingOutgoingCallContext } = useCallStore.getState();
  const isStarting = isPendingOutgoingCallId(activeCallId) && time.now - getShown().since < 2 * LINE_START_MS;
  const isSlow = network.isAway !== false || network.delayMs.phone > 50;
  return isSlow || isStarting || pendingOutgoingCallContext !== null || (isBehind && !hasCallNotice);
}

export function watchStory(): void {
  transcripts = new Map();
  const look = () => {
    time.after(TICK_MS, look);
    const { callErrorScreenState: failed } = useCallStore.getState();
    // The user is told why there is no help.
    if (
      isEmergency(failed?.otherSideNumber ?? "") ||
      useRoute.getState().pathname === "/microphone-permission"
    )
      world.wantsHelp = false;
    if (failed && world.letGo.has(failed.attemptId))
      world.story.wrong("A call fails that was hung up before");
    if (isUnsettled()) world.story.forgive();
    world.story.expectSoon(findAmiss(), AGREE_MS);
  };
  look();
}

/** Once all is over, nothing is left but the transcripts, as they stood on the screen. */
export function checkWhatIsLeft(): void {
  const { calls, activeCallId, pendingIncomingCallId, pendingOutgoingCallContext } = useCallStore.getState();
  const left = [...calls.keys(), ...getCallsOnLine()];
  if (left.length > 0 || activeCallId || pendingIncomingCallId || pendingOutgoingCallContext)
    world.story.wrong(`All is over, and the app isn't idle: ${left}`);
  for (const [callId, lines] of transcripts) {
    const rows = [...(world.saved.get(callId)?.values() ?? [])];
    const saved = rows.sort((a, b) => (a.position ?? 0) - (b.position ?? 0)).map(({ text }) => text);
    if (saved.join() !== lines.join())
      world.story.wrong(`${nameOf(callId)}: on the screen stood "${lines}", and "${saved}" is saved`);
  }
}
