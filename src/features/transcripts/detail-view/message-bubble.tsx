import { Text as PlatformText } from "react-native";
import Animated from "react-native-reanimated";
import { Bubble, SPEAKER_COLORS } from "#/src/design-system/bubble";
import { useReducedMotion } from "#/src/platform/window";
import { splitAtMatches } from "../search/matches";
import type { TranscriptDetailMessage } from "./contract";

const LINE_HEIGHT = 1.25;

const PULSE = {
  animationName: { "0%": { transform: [{ scale: 1 }] }, "40%": { transform: [{ scale: 1.04 }] } },
  animationDuration: 360,
  animationTimingFunction: "ease-in-out",
} as const;

/** What the messages of one view share. */
export interface MessageLook {
  fontSize: number;
  searchQuery: string;
  currentMatchMessageId?: string;
  /** Each number pulses the current match once. */
  pulse: number;
}

interface MessageBubbleProps extends MessageLook {
  message: TranscriptDetailMessage;
}

function MarkedText({ text, query, isCurrent }: { text: string; query: string; isCurrent: boolean }) {
  if (!query.trim()) return text;
  return splitAtMatches(text, query).map((part, index) =>
    part.isMatch ? (
      <PlatformText
        // biome-ignore lint/suspicious/noArrayIndexKey: a part has nothing but its place
        key={index}
        className={
          isCurrent
            ? "bg-secondary-strong-enabled text-onsecondary-strongest"
            : "bg-warning-weaker text-warning-strongest dark:bg-warning-weakest"
        }
      >
        {part.text}
      </PlatformText>
    ) : (
      part.text
    ),
  );
}

export function MessageBubble({
  message: { id, text, timestamp, side, speakerLabel, speakerColor },
  fontSize,
  searchQuery,
  currentMatchMessageId,
  pulse,
}: MessageBubbleProps) {
  const isStill = useReducedMotion();
  const isCurrent = id === currentMatchMessageId;
  return (
    <Animated.View
      // The animation runs once for each view.
      key={isCurrent ? pulse : undefined}
      style={isCurrent && !isStill ? PULSE : undefined}
    >
      <Bubble.Group side={side} className="max-w-[85%]">
        <Bubble side={side}>
          {speakerLabel ? (
            <Bubble.Title className={speakerColor && SPEAKER_COLORS[speakerColor]}>
              {speakerLabel}
            </Bubble.Title>
          ) : null}
          <Bubble.Content
            words={text}
            allowFontScaling={false}
            selectable
            style={{ fontSize, lineHeight: Math.round(fontSize * LINE_HEIGHT), includeFontPadding: false }}
          >
            <MarkedText text={text} query={searchQuery} isCurrent={isCurrent} />
          </Bubble.Content>
          <Bubble.Footer>
            <Bubble.Timestamp>{timestamp}</Bubble.Timestamp>
          </Bubble.Footer>
        </Bubble>
      </Bubble.Group>
    </Animated.View>
  );
}
