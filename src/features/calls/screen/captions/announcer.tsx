import { useEffect, useState } from "react";
import { Announcement } from "#/src/design-system/announcement";
import type { RelayCallMessages, RelayCallStrings } from "../contract";
import { announcementOf, distinct, settledLines } from "./announcements";
import type { Parties } from "./line-look";

/** Lines that are older than this when the transcript opens aren't announced. */
const NEWS_MS = 2000;

interface AnnouncerProps extends Parties {
  messages: RelayCallMessages;
  strings: RelayCallStrings;
}

/** Says each caption once, when its words have settled: the lines themselves change with every word. */
export function Announcer({ messages, strings, ...parties }: AnnouncerProps) {
  const [said] = useState(() => {
    const known = settledLines(messages, parties).filter(({ createdAt }) => createdAt < Date.now() - NEWS_MS);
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

  return <Announcement text={announcement} />;
}
