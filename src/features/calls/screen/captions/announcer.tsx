import { useEffect, useState } from "react";
import { Text } from "react-native";
import type { RelayCallMessages, RelayCallStrings } from "../contract";
import { announcementOf, distinct, settledLines } from "./announcements";
import type { Parties } from "./line-look";

/** A transcript that comes up with no more lines than this has just begun: none of them was said yet. */
const BEGINNING = 2;

const SAID_AFTER_MS = 3000;

interface AnnouncerProps extends Parties {
  messages: RelayCallMessages;
  strings: RelayCallStrings;
}

/** Says each caption once, when its words have settled: the lines themselves change with every word. */
export function Announcer({ messages, strings, ...parties }: AnnouncerProps) {
  const [said] = useState(() => {
    const known = messages.size > BEGINNING ? settledLines(messages, parties) : [];
    return new Set(known.map(({ segmentId }) => segmentId));
  });
  const [announcement, setAnnouncement] = useState("");

  useEffect(() => {
    const fresh = settledLines(messages, parties).filter(({ segmentId }) => !said.has(segmentId));
    if (fresh.length === 0) return;
    for (const { segmentId } of fresh) said.add(segmentId);
    const text = fresh.map((message) => announcementOf(message, parties, strings)).join("\n");
    setAnnouncement((before) => distinct(text, before));
  });

  // Said, it would only be found once more behind the lines.
  useEffect(() => {
    if (!announcement) return;
    const timer = setTimeout(() => setAnnouncement(""), SAID_AFTER_MS);
    return () => clearTimeout(timer);
  }, [announcement]);

  return (
    // Android takes what is wholly transparent for invisible, and a screen reader leaves it out.
    <Text accessibilityLiveRegion="polite" className="absolute size-px overflow-hidden opacity-[0.01]">
      {announcement}
    </Text>
  );
}
