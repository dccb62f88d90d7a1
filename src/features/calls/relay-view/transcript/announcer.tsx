import { useEffect, useState } from "react";
import { Text } from "react-native";
import type { RelayCallMessages } from "../contract";
import { settledLines } from "./announcements";
import { type Parties, turnOf } from "./line-look";

/** Says each caption once, when its words have settled: the lines themselves change with every word. */
export function Announcer({ messages, ...parties }: { messages: RelayCallMessages } & Parties) {
  const [said] = useState(() => new Set(settledLines(messages, parties).map(({ segmentId }) => segmentId)));
  const [announcement, setAnnouncement] = useState("");

  useEffect(() => {
    const fresh = settledLines(messages, parties).filter(({ segmentId }) => !said.has(segmentId));
    if (fresh.length === 0) return;
    for (const { segmentId } of fresh) said.add(segmentId);
    setAnnouncement(
      fresh
        .map((message) => {
          const { speaker } = turnOf(message, undefined, parties);
          return speaker ? `${speaker}: ${message.text}` : message.text;
        })
        .join("\n"),
    );
  });

  return (
    <Text accessibilityLiveRegion="polite" className="absolute size-px overflow-hidden opacity-0">
      {announcement}
    </Text>
  );
}
