import type { StyleProp, TextStyle } from "react-native";
import { Bubble, type BubbleLabel, type BubbleSide, SPEAKER_COLORS } from "#/src/design-system/bubble";
import type { ParticipantTitleColor } from "../../engine/types";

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

const MessageBody = ({
  timestamp,
  bubbleAllowFontScaling,
  bubbleMaxFontSizeMultiplier,
  bubbleTextStyle,
  className,
  children,
}: Omit<MessageProps, keyof BubbleLabel> & { className?: string }) => (
  <>
    <Bubble.Content
      allowFontScaling={bubbleAllowFontScaling}
      maxFontSizeMultiplier={bubbleMaxFontSizeMultiplier}
      className={className}
      style={bubbleTextStyle}
    >
      {children}
    </Bubble.Content>
    <Bubble.Footer>
      <Bubble.Timestamp>{timestamp}</Bubble.Timestamp>
    </Bubble.Footer>
  </>
);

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
  bubbleClassName,
  accessibilityLabel,
  accessibilityHint,
  ...body
}: ChatMessageProps) => (
  <Bubble.Group side={side} accessibilityLabel={accessibilityLabel} accessibilityHint={accessibilityHint}>
    <Bubble side={side} className={bubbleClassName}>
      {title ? (
        <Bubble.Title className={titleColor && SPEAKER_COLORS[titleColor]}>{title}</Bubble.Title>
      ) : null}
      <MessageBody {...body} />
    </Bubble>
  </Bubble.Group>
);

/** The keys that the user pressed. */
export const TranscriptDtmfMessage = ({ accessibilityLabel, accessibilityHint, ...body }: MessageProps) => (
  <Bubble.Group side="outgoing" accessibilityLabel={accessibilityLabel} accessibilityHint={accessibilityHint}>
    <Bubble side="outgoing">
      <MessageBody {...body} className="text-right" />
    </Bubble>
  </Bubble.Group>
);
