import { memo, type Ref, useImperativeHandle, useRef } from "react";
import { ScrollView, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { Text } from "#/src/design-system/text";
import { EmptyState } from "./empty-state";
import { getTranscriptTextStyle } from "./font";
import { type Paragraph, toParagraphs, toPassages } from "./paragraphs";
import { SpeakerLabel } from "./speaker-label";
import { useMaintainScrollAtEnd } from "./use-maintain-scroll-at-end";

export interface TranscriptSegment {
  id: string;
  text: string;
  /** In epoch milliseconds. */
  timestamp: number;
  isFinal: boolean;
}

export interface LiveTranscribeScrollHandle {
  scrollToEnd(): void;
  scrollToOffset(y: number, animated?: boolean): void;
}

interface PassageProps {
  paragraphs: readonly Paragraph[];
  fontSize: number;
  fontWeight: string;
}

/** Memoised by hand: after an hour there are a dozen of them, and only the last one changes. */
const Passage = memo(
  ({ paragraphs, fontSize, fontWeight }: PassageProps) => (
    <View className="gap-4 web:[contain:content]">
      {paragraphs.map(({ id, text }) => (
        <Text
          key={id}
          selectable
          allowFontScaling={false}
          className="text-left text-neutral-strongest"
          style={{ ...getTranscriptTextStyle(fontSize, fontWeight), writingDirection: "ltr" }}
        >
          {text}
        </Text>
      ))}
    </View>
  ),
  (before, now) =>
    before.fontSize === now.fontSize &&
    before.fontWeight === now.fontWeight &&
    before.paragraphs.length === now.paragraphs.length &&
    before.paragraphs.every(({ text }, index) => text === now.paragraphs[index]?.text),
);

function Space({ height }: { height: SharedValue<number> }) {
  return <Animated.View style={useAnimatedStyle(() => ({ height: height.get() }))} />;
}

interface LiveTranscribeScrollViewProps {
  ref?: Ref<LiveTranscribeScrollHandle>;
  segments: readonly TranscriptSegment[];
  emptyLabel: string;
  speakerLabel: string;
  fontSize: number;
  fontWeight: string;
  isTranscribing?: boolean;
  topInset: SharedValue<number>;
  bottomInset: SharedValue<number>;
  isAtBottom?: SharedValue<boolean>;
}

/** The room's words as running text, the newest in view. */
export function LiveTranscribeScrollView({
  ref,
  segments,
  emptyLabel,
  speakerLabel,
  fontSize,
  fontWeight,
  isTranscribing = true,
  topInset,
  bottomInset,
  isAtBottom,
}: LiveTranscribeScrollViewProps) {
  const scroll = useRef<ScrollView>(null);
  const { handleScroll, handleLayout, handleContentSizeChange } = useMaintainScrollAtEnd(scroll, {
    isAtBottom,
  });
  useImperativeHandle(ref, () => ({
    scrollToEnd: () => scroll.current?.scrollToEnd({ animated: true }),
    scrollToOffset: (y, animated = false) => scroll.current?.scrollTo({ y, animated }),
  }));

  const passages = toPassages(toParagraphs(segments));
  return (
    <ScrollView
      ref={scroll}
      testID="live-transcript"
      contentInsetAdjustmentBehavior="never"
      onScroll={handleScroll}
      onLayout={handleLayout}
      onContentSizeChange={handleContentSizeChange}
      scrollEventThrottle={16}
      className="flex-1 web:[overflow-anchor:none]"
      contentContainerClassName="grow px-4"
    >
      <Space height={topInset} />
      {passages.length > 0 ? (
        <View className="pt-4">
          <SpeakerLabel label={speakerLabel} tone="speaker" />
          <View className="gap-4 pt-2">
            {passages.map((paragraphs) => (
              <Passage
                key={paragraphs[0]?.id}
                paragraphs={paragraphs}
                fontSize={fontSize}
                fontWeight={fontWeight}
              />
            ))}
          </View>
        </View>
      ) : isTranscribing ? (
        <EmptyState fontSize={fontSize} fontWeight={fontWeight}>
          {emptyLabel}
        </EmptyState>
      ) : null}
      <Space height={bottomInset} />
    </ScrollView>
  );
}
