import type { StyleProp, TextStyle } from "react-native";
import type { ParticipantTitleColor } from "#/src/features/calls";
import { Bubble, type BubbleLabel, type BubbleSide } from "./bubble";

const TITLE_COLORS: Record<ParticipantTitleColor, string> = {
  blue: "text-brand-stronger",
  green: "text-success-stronger",
  orange: "text-warning-stronger",
  pink: "text-danger-stronger",
  purple: "text-secondary-stronger",
};

/** How a bubble's own words are written. */
export interface BubbleText {
  bubbleAllowFontScaling?: boolean;
  bubbleMaxFontSizeMultiplier?: number;
  bubbleTextStyle?: StyleProp<TextStyle>;
}

interface MessageProps extends BubbleText, BubbleLabel {
  timestamp: string;
  children: string;
}

interface ChatMessageProps extends MessageProps {
  side: BubbleSide;
  /** The speaker, where there are several. */
  title?: string;
  titleColor?: ParticipantTitleColor;
  bubbleClassName?: string;
}

export const TranscriptChatMessage = ({
  side,
  title,
  titleColor,
  timestamp,
  bubbleClassName,
  bubbleAllowFontScaling,
  bubbleMaxFontSizeMultiplier,
  bubbleTextStyle,
  children,
  ...label
}: ChatMessageProps) => (
  <Bubble.Group side={side} {...label}>
    <Bubble side={side} className={bubbleClassName}>
      {title ? <Bubble.Title className={titleColor && TITLE_COLORS[titleColor]}>{title}</Bubble.Title> : null}
      <Bubble.Content
        allowFontScaling={bubbleAllowFontScaling}
        maxFontSizeMultiplier={bubbleMaxFontSizeMultiplier}
        style={bubbleTextStyle}
      >
        {children}
      </Bubble.Content>
      <Bubble.Footer>
        <Bubble.Timestamp>{timestamp}</Bubble.Timestamp>
      </Bubble.Footer>
    </Bubble>
  </Bubble.Group>
);

/** The keys that the user pressed. */
export const TranscriptDtmfMessage = ({
  timestamp,
  bubbleAllowFontScaling,
  bubbleMaxFontSizeMultiplier,
  bubbleTextStyle,
  children,
  ...label
}: MessageProps) => (
  <Bubble.Group side="outgoing" {...label}>
    <Bubble side="outgoing">
      <Bubble.Content
        allowFontScaling={bubbleAllowFontScaling}
        maxFontSizeMultiplier={bubbleMaxFontSizeMultiplier}
        className="text-right"
        style={bubbleTextStyle}
      >
        {children}
      </Bubble.Content>
      <Bubble.Footer>
        <Bubble.Timestamp>{timestamp}</Bubble.Timestamp>
      </Bubble.Footer>
    </Bubble>
  </Bubble.Group>
);
