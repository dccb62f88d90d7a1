import { createContext, type ReactNode, use } from "react";
import { View } from "react-native";
import { cn } from "./cn";
import { Icon, type IconProps } from "./icon";
import { Slot } from "./slot";
import { Text, TextClassContext, type TextProps, type TypographyVariant } from "./text";

type ChipVariant = "neutral" | "primary" | "base" | "ghost";
type ChipState = "default" | "pressed" | "selected";
type ChipSize = "sm" | "md" | "lg";

const SIZES: Record<ChipSize, { box: string; label: TypographyVariant }> = {
  sm: { box: "h-7 rounded-full", label: "caption1Normal" },
  md: { box: "h-9 rounded-full", label: "body2Normal" },
  lg: { box: "h-11 rounded-xl", label: "body2Normal" },
};

interface Look {
  box: string;
  content: string;
}

const LOOKS: Record<ChipVariant, Record<Exclude<ChipState, "selected">, Look>> = {
  neutral: {
    default: { box: "border-transparent bg-neutral-weaker", content: "text-neutral-stronger" },
    pressed: { box: "border-transparent bg-neutral-weakest", content: "text-neutral-strongest" },
  },
  primary: {
    default: { box: "border-brand-weaker bg-brand-weaker-enabled", content: "text-onbrand-weakest" },
    pressed: { box: "border-brand-weakest bg-brand-weaker-tap", content: "text-onbrand-weakest" },
  },
  base: {
    default: { box: "border-neutral-strongest bg-transparent", content: "text-neutral-strongest" },
    pressed: { box: "border-neutral-strongest bg-neutral-weak", content: "text-neutral-strongest" },
  },
  ghost: {
    default: { box: "border-transparent bg-transparent", content: "text-neutral-strongest" },
    pressed: { box: "border-transparent bg-neutral-weak", content: "text-neutral-strongest" },
  },
};

const SELECTED: Look = {
  box: "border-transparent bg-brand-strong-selected",
  content: "text-onbrand-strongest",
};

const ChipSizeContext = createContext<ChipSize>("md");

interface ChipProps {
  variant?: ChipVariant;
  state?: ChipState;
  size?: ChipSize;
  /** True for round ends, false for square ones; unset leaves it to the size. */
  rounded?: boolean;
  floating?: boolean;
  /** Gives the chip's look to its only child, a pressable for instance. */
  asChild?: boolean;
  className?: string;
  testID?: string;
  children?: ReactNode;
}

function ChipRoot({
  variant = "neutral",
  state = "default",
  size = "md",
  rounded,
  floating = false,
  asChild = false,
  className,
  testID,
  children,
}: ChipProps) {
  const look = state === "selected" ? SELECTED : LOOKS[variant][state];
  const Box = asChild ? Slot : View;
  return (
    <ChipSizeContext value={size}>
      <TextClassContext value={look.content}>
        <Box
          testID={testID}
          className={cn(
            "max-w-[220px] flex-row items-center justify-center gap-1 overflow-hidden border px-3 py-1",
            SIZES[size].box,
            rounded !== undefined && (rounded ? "rounded-full" : "rounded-xl"),
            floating && "shadow-sm",
            look.box,
            className,
          )}
        >
          {children}
        </Box>
      </TextClassContext>
    </ChipSizeContext>
  );
}

type ChipLabelProps = Pick<TextProps, "children" | "className" | "maxFontSize" | "numberOfLines">;

const ChipLabel = ({ numberOfLines = 1, ...props }: ChipLabelProps) => (
  <Text variant={SIZES[use(ChipSizeContext)].label} numberOfLines={numberOfLines} {...props} />
);

type ChipIconProps = Pick<IconProps, "name" | "allowFontScaling" | "maxDimensions" | "className">;

const ChipIcon = ({ className, ...props }: ChipIconProps) => (
  <Icon className={cn("size-5", className)} {...props} />
);

ChipRoot.displayName = "Chip";
ChipLabel.displayName = "Chip.Label";
ChipIcon.displayName = "Chip.Icon";

export const Chip = Object.assign(ChipRoot, { Label: ChipLabel, Icon: ChipIcon });
