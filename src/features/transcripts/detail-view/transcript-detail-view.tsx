import { FlashList, type FlashListRef, type ListRenderItemInfo } from "@shopify/flash-list";
import { useEffect, useEffectEvent, useRef } from "react";
import { View } from "react-native";
import { useInsets } from "#/src/platform/window";
import type { MavuTranscriptDetailViewProps, TranscriptDetailMessage } from "./contract";
import { MessageBubble, type MessageLook } from "./message-bubble";

const EDGE_SPACE = 12;
/** Closer to the end than this, in px, the newest message counts as seen. */
const AT_END = 24;

const Separator = () => <View className="h-2" />;

const renderMessage = ({ item, extraData }: ListRenderItemInfo<TranscriptDetailMessage>) => (
  <MessageBubble message={item} {...(extraData as MessageLook)} />
);

/** Runs for every request after the first drawing. */
function useRequest(requestId: number, answer: () => void): void {
  const answered = useRef(requestId);
  const run = useEffectEvent(answer);
  useEffect(() => {
    if (answered.current === requestId) return;
    answered.current = requestId;
    run();
  }, [requestId]);
}

export function TranscriptDetailView(props: MavuTranscriptDetailViewProps) {
  const { messages, currentMatchMessageId } = props;
  const list = useRef<FlashListRef<TranscriptDetailMessage>>(null);
  const wasAtEnd = useRef<boolean>(undefined);
  const place = useRef({ offset: 0, height: 0, content: 0 });
  const { bottom } = useInsets();

  useRequest(props.scrollToMatchRequestId, () => {
    const index = messages.findIndex(({ id }) => id === currentMatchMessageId);
    if (index !== -1) void list.current?.scrollToIndex({ index, animated: true, viewPosition: 0.4 });
  });
  useRequest(props.scrollToBottomRequestId, () => list.current?.scrollToEnd({ animated: true }));

  const tellEnd = (change: Partial<typeof place.current>) => {
    place.current = { ...place.current, ...change };
    const { offset, height, content } = place.current;
    const isAtEnd = content - height - offset <= AT_END;
    if (!height || !content || isAtEnd === wasAtEnd.current) return;
    wasAtEnd.current = isAtEnd;
    props.onEndReached({ isAtEnd });
  };

  const look: MessageLook = {
    fontSize: props.transcriptFontSize,
    searchQuery: props.searchQuery,
    currentMatchMessageId,
    pulse: props.activeMatchPulseRequestId,
  };
  return (
    <View style={props.style}>
      <FlashList
        ref={list}
        testID="transcript-messages"
        data={messages}
        keyExtractor={({ id }) => id}
        renderItem={renderMessage}
        extraData={look}
        ItemSeparatorComponent={Separator}
        keyboardShouldPersistTaps="handled"
        onLayout={({ nativeEvent }) => tellEnd({ height: nativeEvent.layout.height })}
        onContentSizeChange={(_, content) => tellEnd({ content })}
        onScroll={({ nativeEvent }) => tellEnd({ offset: nativeEvent.contentOffset.y })}
        scrollEventThrottle={16}
        contentContainerStyle={{
          paddingHorizontal: 16,
          paddingTop: props.additionalTopPadding + EDGE_SPACE,
          paddingBottom: Math.max(props.additionalBottomPadding, bottom) + EDGE_SPACE,
        }}
      />
    </View>
  );
}
