import type { ReactNode } from "react";
import { View } from "react-native";
import { cn } from "./cn";
import { MavuIcon, type MavuIconName } from "./icon";
import { Text, TextClassContext, type TypographyVariant } from "./text";

type NoticeType = "warning" | "info" | "label" | "floating";
type Prominence = "regular" | "high";

interface Look {
  box: string;
  content: string;
  icon?: MavuIconName;
  body: TypographyVariant;
}

const LOOKS: Record<NoticeType, Look> = {
  warning: {
    box: "flex-row gap-2 rounded-2xl border border-warning-weaker bg-warning-weakest py-2 pr-4 pl-3",
    content: "text-warning-strongest",
    icon: "toast-warning",
    body: "body2Normal",
  },
  info: {
    box: "flex-row gap-1 rounded-2xl bg-neutral-strong p-2",
    content: "text-neutral-stronger",
    icon: "settings-privacy",
    body: "subheadingNormal",
  },
  label: {
    box: "flex-col gap-1 rounded-xl bg-neutral-strong p-4",
    content: "text-neutral-stronger",
    body: "body1Normal",
  },
  floating: {
    box: "flex-row gap-2 rounded-lg py-2",
    content: "text-neutral-strongest",
    icon: "settings-privacy",
    body: "footnoteNormal",
  },
};

const HIGH_INFO = { box: "rounded-xl", body: "body1Normal" } as const;

interface RootVariants {
  type?: NoticeType;
  prominence?: Prominence;
}

const isHighInfo = ({ type, prominence }: RootVariants) => type === "info" && prominence === "high";

const rootVariants = ({ type = "warning", prominence = "regular" }: RootVariants = {}): string =>
  cn("items-start", LOOKS[type].box, isHighInfo({ type, prominence }) && HIGH_INFO.box);

interface NoticeProps extends RootVariants {
  showIcon?: boolean;
  icon?: MavuIconName;
  /** Shown by the type "label" alone. */
  title?: string;
  /** Whether a screen reader reads the notice as one. By default only a plain text is: other bodies may hold links. */
  accessible?: boolean;
  children?: ReactNode;
  className?: string;
  testID?: string;
}

function NoticeIcon({ name, type }: { name: MavuIconName; type: NoticeType }) {
  if (type !== "floating")
    return <MavuIcon name={name} size={20} className={cn("shrink-0", LOOKS[type].content)} />;
  return (
    <View className="size-9 shrink-0 items-center justify-center rounded-lg bg-neutral-weaker">
      <MavuIcon name={name} size={24} className="text-neutral-strongest" />
    </View>
  );
}

export function Notice({
  type = "warning",
  prominence = "regular",
  showIcon = true,
  icon = LOOKS[type].icon,
  title,
  children,
  accessible = typeof children === "string",
  className,
  testID,
}: NoticeProps) {
  const { content, body } = LOOKS[type];
  return (
    <TextClassContext value={content}>
      <View
        accessible={accessible}
        accessibilityRole={accessible && type === "warning" ? "alert" : undefined}
        className={cn(rootVariants({ type, prominence }), className)}
        testID={testID}
      >
        {showIcon && icon && type !== "label" ? <NoticeIcon name={icon} type={type} /> : null}
        <View className={cn("min-w-0 shrink grow", type === "label" && "gap-1")}>
          {type === "label" && title ? (
            <View className="self-start rounded-base bg-secondary-weaker-enabled px-1 py-0.5">
              <Text variant="footnoteHigh" className="text-onsecondary-strongest">
                {title}
              </Text>
            </View>
          ) : null}
          {typeof children === "string" ? (
            <Text variant={isHighInfo({ type, prominence }) ? HIGH_INFO.body : body}>{children}</Text>
          ) : (
            children
          )}
        </View>
      </View>
    </TextClassContext>
  );
}
