import { t } from "@lingui/core/macro";
import { useEffect, useRef, useState } from "react";
import { type NativeScrollEvent, ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import type { RelayCallMessages, RelayCallStrings } from "../contract";
import { Announcer } from "./announcer";
import { BLOCK_SIZE, blocksAround, blocksAtEnd, countBlocks, type DrawnBlocks } from "./blocks";
import { followsNewest } from "./follow-newest";
import { lookOf, type Parties, turnOf } from "./line-look";
import { useSteadyScroll } from "./steady-scroll";
import { TranscriptLine } from "./transcript-line";

interface TranscriptProps extends Parties {
  messages: RelayCallMessages;
  fontSize: number;
  uncertainCaptionsSince: number | null;
  strings: RelayCallStrings;
}

/** The lines of one block. */
function renderLines(block: number, props: TranscriptProps) {
  const { messages, fontSize, uncertainCaptionsSince, strings } = props;
  const lines = [];
  const end = Math.min(messages.size, (block + 1) * BLOCK_SIZE);
  for (let place = block * BLOCK_SIZE; place < end; place++) {
    const message = messages.at(place);
    if (!message) continue;
    lines.push(
      <TranscriptLine
        key={message.segmentId}
        {...turnOf(message, messages.at(place - 1), props)}
        message={message}
        fontSize={fontSize}
        isNewest={place === messages.size - 1}
        isUncertain={
          message.kind === "segment" &&
          uncertainCaptionsSince !== null &&
          message.uncertainSince === uncertainCaptionsSince
        }
        strings={strings}
      />,
    );
  }
  return lines;
}

export function Transcript(props: TranscriptProps) {
  const { messages, localUserId, participants } = props;
  const scroll = useRef<ScrollView>(null);
  const heights = useRef(new Map<number, number>());
  const reader = useRef({ offset: 0, height: 0 });
  /** The blocks to draw while the reader has scrolled up from the newest words; undefined while they follow them. */
  const [away, setAway] = useState<DrawnBlocks>();
  const steady = useSteadyScroll(scroll, away === undefined, (offset) => {
    reader.current.offset = offset;
  });
  const { oldest, putAway } = away ?? blocksAtEnd(messages.size);

  const drawAround = (drawn: DrawnBlocks) =>
    blocksAround(drawn, messages.size, heights.current, reader.current);

  const scrolled = ({ contentOffset, contentSize, layoutMeasurement }: NativeScrollEvent) => {
    const offset = contentOffset.y;
    const { height } = layoutMeasurement;
    const place = { offset, distanceToEnd: contentSize.height - height - offset };
    const follows = followsNewest(away === undefined, reader.current.offset, place);
    reader.current = { offset, height };
    setAway(follows ? undefined : drawAround(away ?? blocksAtEnd(messages.size)));
  };

  const newest = messages.at(messages.size - 1);
  const newestTyped =
    newest && lookOf(newest, { localUserId, participants }) === "typed" ? newest.segmentId : undefined;
  useEffect(() => {
    // Returns to the newest lines when the user sends a message.
    if (newestTyped) setAway(undefined);
  }, [newestTyped]);

  const blocks = Array.from({ length: countBlocks(messages.size) - oldest }, (_, index) => oldest + index);
  return (
    <View className="flex-1">
      <ScrollView
        ref={scroll}
        {...steady}
        onScroll={({ nativeEvent }) => scrolled(nativeEvent)}
        scrollEventThrottle={16}
        keyboardShouldPersistTaps="handled"
        className="flex-1 web:[contain:strict] web:[overflow-anchor:none]"
        contentContainerClassName="grow justify-end px-5 pb-8"
      >
        {blocks.map((block) => {
          const height = putAway.get(block);
          return (
            <View
              key={block}
              className="web:[contain:content]"
              style={{ height }}
              onLayout={({ nativeEvent }) => {
                heights.current.set(block, nativeEvent.layout.height);
                setAway((drawn) => drawn && drawAround(drawn));
              }}
            >
              {height === undefined ? renderLines(block, props) : null}
            </View>
          );
        })}
      </ScrollView>
      {away ? (
        <View pointerEvents="box-none" className="absolute inset-x-0 bottom-3 items-center">
          <Button onPress={() => setAway(undefined)} className="shadow-lg">
            <Icon name="arrow-down" className="size-5" />
            <Text variant="body2High" maxFontSize={22}>{t`Newest captions`}</Text>
          </Button>
        </View>
      ) : null}
      <Announcer
        messages={messages}
        localUserId={localUserId}
        participants={participants}
        strings={props.strings}
      />
    </View>
  );
}
