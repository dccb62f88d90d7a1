import { View } from "react-native";
import Animated from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";

interface Line {
  startMs: number;
  /** The lengths of the words, which are drawn as bars. */
  words: number[];
}

/** The lines of the two houses, first those of the left one. */
const CONVERSATION: Line[][] = [
  [
    { startMs: 1600, words: [34, 16, 48, 22] },
    { startMs: 3600, words: [26, 40, 14] },
    { startMs: 11_000, words: [42, 24, 18] },
  ],
  [
    { startMs: 6400, words: [18, 44, 28] },
    { startMs: 8000, words: [36, 20, 30, 12] },
  ],
];

const WORD_MS = 480;

interface SkyCaptionsProps {
  color: string;
  /** The height of the horizon: 0 is the top of the screen, 1 the bottom. */
  horizon: number;
  testID?: string;
}

/** Shows a conversation above the houses, word by word like the captions of a call. */
export function SkyCaptions({ color, horizon, testID }: SkyCaptionsProps) {
  const isStill = useReducedMotion();
  const appear = (animationDelay: number) => ({
    animationName: { from: { opacity: 0 } },
    animationDuration: 600,
    animationDelay,
    animationFillMode: "backwards" as const,
  });
  return (
    <View
      testID={testID}
      className="absolute inset-x-0 flex-row items-end justify-between px-6"
      style={{ bottom: `${(1 - horizon) * 100}%` }}
    >
      {CONVERSATION.map((lines) => (
        <View key={lines.length} className="gap-1.5">
          {lines.map(({ startMs, words }) => (
            <View key={startMs} className="flex-row gap-1.5">
              {words.map((width, index) => (
                <Animated.View
                  key={width}
                  className="h-2 rounded-full opacity-60"
                  style={[{ width, backgroundColor: color }, !isStill && appear(startMs + index * WORD_MS)]}
                />
              ))}
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}
