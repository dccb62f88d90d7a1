import { useEffect, useRef, useState } from "react";
import { Text } from "react-native";
import { cn } from "./cn";
import { UNSEEN } from "./unseen";

const SAID_AFTER_MS = 3000;

/** Lets a screen reader say each new text once, but not the one that is there from the beginning. */
export function Announcement({ text }: { text: string }) {
  const [unsaid, setUnsaid] = useState("");
  const last = useRef(text);

  useEffect(() => {
    if (text === last.current) return;
    last.current = text;
    setUnsaid(text);
    // Removed once it was said: a screen reader would otherwise find it again at the end of the screen.
    const timer = setTimeout(() => setUnsaid(""), SAID_AFTER_MS);
    return () => clearTimeout(timer);
  }, [text]);

  return (
    <Text accessibilityLiveRegion="polite" className={cn("bottom-0", UNSEEN)}>
      {unsaid}
    </Text>
  );
}
