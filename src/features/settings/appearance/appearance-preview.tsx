import { View, type ViewStyle } from "react-native";

interface PreviewColors {
  background: string;
  border: string;
  titleBar: string;
  subtitle: string;
  chatBubble: string;
  button: string;
  inputFill: string;
  inputStroke: string;
  tabBar: string;
  tabInactive: string;
  tabActive: string;
}

export const APPEARANCE_PREVIEW_COLORS = {
  light: {
    background: "#F3F2F2",
    border: "#E8E6E5",
    titleBar: "#DCDAD8",
    subtitle: "#E8E6E5",
    chatBubble: "white",
    button: "#1F5CFF",
    inputFill: "white",
    inputStroke: "#E8E6E5",
    tabBar: "white",
    tabInactive: "#E8E6E5",
    tabActive: "#A8C0FF",
  },
  dark: {
    background: "#0E0D0D",
    border: "#534F4C",
    titleBar: "#6E6A65",
    subtitle: "#534F4C",
    chatBubble: "#373532",
    button: "#1244A4",
    inputFill: "#373532",
    inputStroke: "#373532",
    tabBar: "#0E0D0D",
    tabInactive: "#373532",
    tabActive: "#A8C0FF",
  },
} satisfies Record<string, PreviewColors>;

const WIDTH = 82;
const HEIGHT = 131;
const FRAME = { width: WIDTH, height: HEIGHT, borderRadius: 8 };

type Shape = [
  left: number,
  top: number,
  width: number,
  height: number,
  role: keyof PreviewColors,
  look?: ViewStyle,
];

const RECEIVED: ViewStyle = { borderRadius: 4, borderBottomLeftRadius: 0 };
const SENT: ViewStyle = { borderRadius: 4, borderBottomRightRadius: 0 };
const DOT: ViewStyle = { borderRadius: 6 };

/** A screen of a chat in small, from the back to the front. */
const SHAPES: readonly Shape[] = [
  [20, 9, 42, 4, "titleBar", { borderRadius: 2 }],
  [34, 14, 14, 4, "titleBar", { borderRadius: 2 }],
  [30, 25, 22, 5, "subtitle", { borderRadius: 1 }],
  [6, 36, 36, 15, "chatBubble", RECEIVED],
  [6, 55, 52, 15, "chatBubble", RECEIVED],
  [24, 74, 52, 15, "button", SENT],
  [6.25, 97, 69.5, 8.5, "inputFill", { borderRadius: 4.25, borderWidth: 0.5 }],
  [2, 110, 78, 19, "tabBar", { borderBottomLeftRadius: 6, borderBottomRightRadius: 6 }],
  [8, 114, 12, 12, "tabInactive", DOT],
  [26, 114, 12, 12, "tabInactive", DOT],
  [44, 114, 12, 12, "tabActive", DOT],
  [62, 114, 12, 12, "tabInactive", DOT],
];

export const AppearancePreview = ({ colors }: { colors: PreviewColors }) => (
  <View style={FRAME}>
    <View
      className="absolute inset-0"
      style={[FRAME, { backgroundColor: colors.background, borderWidth: 2, borderColor: colors.border }]}
    />
    {SHAPES.map(([left, top, width, height, role, look]) => (
      <View
        key={`${left}-${top}`}
        style={[
          { position: "absolute", left, top, width, height },
          { backgroundColor: colors[role], borderColor: colors.inputStroke },
          look,
        ]}
      />
    ))}
  </View>
);

const HALF = { width: WIDTH / 2, height: HEIGHT, overflow: "hidden" } as const;

/** Half a light screen, and the other half of a dark one. */
export const AppearanceSystemPreview = () => (
  <View className="flex-row overflow-hidden" style={FRAME}>
    <View style={HALF}>
      <AppearancePreview colors={APPEARANCE_PREVIEW_COLORS.light} />
    </View>
    <View style={HALF}>
      <View style={{ marginLeft: -WIDTH / 2 }}>
        <AppearancePreview colors={APPEARANCE_PREVIEW_COLORS.dark} />
      </View>
    </View>
  </View>
);
