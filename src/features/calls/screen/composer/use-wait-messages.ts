import { useEffect, useEffectEvent, useState } from "react";
import type { MavuRelayCallViewProps } from "../contract";
import { createWaitPace, waitMessageAt } from "./wait-pace";

type WaitMessageProps = Pick<
  MavuRelayCallViewProps,
  "callName" | "waitFirstMessage" | "waitIndicatorEnabled" | "waitLoopMessages" | "onWaitMessageDue"
>;

/** Asks the other side for patience while the user types; tells whether it is being asked. */
export function useWaitMessages(props: WaitMessageProps) {
  const { callName, waitIndicatorEnabled } = props;
  const [isAsking, setAsking] = useState(false);
  const say = useEffectEvent((turn: number) => {
    const text = waitMessageAt(turn, props.waitFirstMessage, props.waitLoopMessages);
    if (text) props.onWaitMessageDue({ text });
  });
  const [pace, setPace] = useState<ReturnType<typeof createWaitPace>>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: in another call, nobody has been asked to wait yet
  useEffect(() => {
    if (!waitIndicatorEnabled) return;
    const started = createWaitPace({ onDue: (turn) => say(turn), onAskingChange: setAsking });
    setPace(started);
    return () => {
      started.stop();
      setPace(undefined);
    };
  }, [callName, waitIndicatorEnabled]);
  return { isAsking, typed: (text: string) => pace?.typed(text) };
}
