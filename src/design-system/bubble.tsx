import { createContext, type ReactNode, use } from "react";
import { View, type ViewProps } from "react-native";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { cn } from "./cn";
import { OwnLine } from "./own-line";
import { Text, TextClassContext, type TextProps } from "./text";

export type BubbleSide = "incoming" | "outgoing";

interface Look {
  group: string;
  box: string;
  text: string;
  footer: string;
  timestamp: string;
}

const LOOKS: Record<BubbleSide, Look> = {
  incoming: {
    group: "items-start self-start",
    box: "rounded-bl-none bg-transparent-fills-thick",
    text: "text-neutral-strongest",
    footer: "justify-start",
    timestamp: "text-neutral-strong",
  },
  outgoing: {
    group: "items-end self-end",
    box: "rounded-br-none bg-surface-brand-strong",
    text: "text-onbrand-stronger",
    footer: "justify-end",
    timestamp: "text-onbrand-stronger",
  },
};

/** Colours that tell speakers' names apart. None of them is used elsewhere for success or failure. */
export const SPEAKER_COLORS = {
  blue: "text-brand-stronger",
  green: "text-background-elements-green",
  orange: "text-secondary-stronger",
  pink: "text-background-elements-pink",
  purple: "text-background-elements-purple",
} as const;

const BubbleContext = createContext<BubbleSide | null>(null);

function useLook(): Look {
  const side = use(BubbleContext);
  if (!side) throw new ProviderMissingError("Bubble");
  return LOOKS[side];
}

interface BoxProps {
  side?: BubbleSide;
  className?: string;
  testID?: string;
  children?: ReactNode;
}

const Root = ({ side = "incoming", className, testID, children }: BoxProps) => (
  <BubbleContext value={side}>
    <TextClassContext value={LOOKS[side].text}>
      <View
        testID={testID}
        className={cn("min-w-[60px] max-w-full rounded-3xl px-4 py-3", LOOKS[side].box, className)}
      >
        {children}
      </View>
    </TextClassContext>
  </BubbleContext>
);

export type BubbleLabel = Pick<ViewProps, "accessibilityLabel" | "accessibilityHint">;

/** Places a bubble in its row; without a label, screen readers read what is inside one by one. */
const Group = ({
  side = "incoming",
  className,
  accessibilityLabel,
  accessibilityHint,
  ...props
}: BoxProps & BubbleLabel) => (
  <View
    {...props}
    {...(accessibilityLabel && { accessible: true, accessibilityLabel, accessibilityHint })}
    className={cn("max-w-[75%] gap-1", LOOKS[side].group, className)}
  />
);

const Title = ({ className, ...props }: TextProps) => (
  <Text variant="ppmoriBody2High" {...props} className={cn("text-secondary-stronger", className)} />
);

interface ContentProps extends TextProps {
  /** The children's text, where they aren't a plain string. */
  words?: string;
}

function Content({ variant = "title3Normal", words, ...props }: ContentProps) {
  const text = words ?? (typeof props.children === "string" ? props.children : "");
  const content = <Text variant={variant} {...props} />;
  return use(BubbleContext) === "outgoing" ? <OwnLine text={text}>{content}</OwnLine> : content;
}

const Footer = ({ className, children }: Omit<BoxProps, "side">) => (
  <View className={cn("mt-2 flex-row items-center gap-2 self-stretch", useLook().footer, className)}>
    {children}
  </View>
);

const Timestamp = ({ className, children }: Omit<BoxProps, "side">) => (
  <Text
    variant="footnoteNormal"
    allowFontScaling={false}
    aria-hidden
    importantForAccessibility="no-hide-descendants"
    className={cn(useLook().timestamp, className)}
    style={{ includeFontPadding: false }}
  >
    {children}
  </Text>
);

Root.displayName = "Bubble";
Group.displayName = "Bubble.Group";
Title.displayName = "Bubble.Title";
Content.displayName = "Bubble.Content";
Footer.displayName = "Bubble.Footer";
Timestamp.displayName = "Bubble.Timestamp";

/** A message in a chat. */
export const Bubble = Object.assign(Root, { Group, Title, Content, Footer, Timestamp });
