import { useEffect, useRef, useState } from "react";
import { Text } from "react-native";
import { cn } from "./cn";
import { UNSEEN } from "./unseen";

const SAID_AFTER_MS = 3000;

/** Lets a screen reader say each new text once; what is there from the beginning is old. */
export function Announcement({ text }: { text: string }) {
  const [unsaid, setUnsaid] = useState("");
  const last = useRef(text);

  useEffect(() => {
    if (text === last.current) return;
    last.current = text;
    setUnsaid(text);
    // Said, it would only be found once more behind everything else.
    const timer = setTimeout(() => setUnsaid(""), SAID_AFTER_MS);
    return () => clearTimeout(timer);
  }, [text]);

  return (
    <Text accessibilityLiveRegion="polite" className={cn("bottom-0", UNSEEN)}>
      {unsaid}
    </Text>
  );
}
