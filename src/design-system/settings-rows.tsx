import { type Href, Link } from "expo-router";
import type { ComponentProps, ReactNode } from "react";
import { Pressable, ScrollView, View, type ViewProps } from "react-native";
import { cn } from "./cn";
import { Icon as AppIcon, MavuIcon, type MavuIconName } from "./icon";
import { Text, type TypographyVariant } from "./text";

const ROW = "min-h-12 flex-row items-center gap-2 px-4 py-3";
const PRESSABLE_ROW = "active:bg-neutral-weak";

interface SeparatorOptions {
  /** A line above the row: off for the first row of a section. */
  showSeparator?: boolean;
  /** Starts the line behind the row's icon. */
  hasIcon?: boolean;
}

function Separator({ showSeparator = true, hasIcon = false }: SeparatorOptions) {
  if (!showSeparator) return null;
  return <View className={cn("mr-4 h-px bg-border-neutral-weaker", hasIcon ? "ml-13" : "ml-4")} />;
}

interface RowRootProps extends SeparatorOptions {
  children?: ReactNode;
  onPress?: () => void;
  onLongPress?: () => void;
  /** Given either way, the row is one choice of several. */
  selected?: boolean;
  disabled?: boolean;
  className?: string;
  testID?: string;
}

function Root({
  children,
  onPress,
  onLongPress,
  selected,
  disabled = false,
  showSeparator,
  hasIcon,
  className,
  testID,
}: RowRootProps) {
  const isRadio = selected !== undefined;
  const hasHandler = Boolean(onPress || onLongPress);
  const faded = disabled && "opacity-40";

  return (
    <>
      <Separator showSeparator={showSeparator} hasIcon={hasIcon} />
      {isRadio || hasHandler ? (
        <Pressable
          role={isRadio ? "radio" : "button"}
          aria-checked={selected}
          disabled={disabled}
          onPress={onPress}
          onLongPress={onLongPress}
          testID={testID}
          className={cn(ROW, hasHandler && PRESSABLE_ROW, faded, className)}
        >
          {children}
          {selected ? <MavuIcon name="check" size={20} className="text-icon-brand-strong" /> : null}
        </Pressable>
      ) : (
        <View aria-disabled={disabled || undefined} testID={testID} className={cn(ROW, faded, className)}>
          {children}
        </View>
      )}
    </>
  );
}

interface RowLinkProps extends SeparatorOptions {
  href: Href;
  children?: ReactNode;
  className?: string;
  testID?: string;
}

function RowLink({ href, children, showSeparator, hasIcon, className, testID }: RowLinkProps) {
  return (
    <>
      <Separator showSeparator={showSeparator} hasIcon={hasIcon} />
      <Link href={href} asChild>
        <Pressable role="link" testID={testID} className={cn(ROW, PRESSABLE_ROW, className)}>
          {children}
        </Pressable>
      </Link>
    </>
  );
}

function Icon({ name, className }: { name: MavuIconName; className?: string }) {
  return (
    <View className="size-6 items-center justify-center">
      <AppIcon name={name} maxDimensions={24} className={cn("text-icon-neutral-stronger", className)} />
    </View>
  );
}

function Content(props: Pick<ViewProps, "children" | "aria-hidden">) {
  return <View {...props} className="min-w-0 flex-1 justify-center" />;
}

function Title({ children, className }: { children?: ReactNode; className?: string }) {
  return <Text className={cn("text-neutral-stronger", className)}>{children}</Text>;
}

function Chevron() {
  return <MavuIcon name="chevron-right" size={20} maxDimensions={20} className="text-icon-neutral-weak" />;
}

function UnreadDot() {
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="size-2.5 rounded-full bg-danger-strong-enabled"
    />
  );
}

/** The pieces of one settings row: an icon, the content with its title, and what stands at the end. */
export const SettingsRow = { Root, Link: RowLink, Icon, Content, Title, Chevron, UnreadDot };

interface SectionTextProps {
  variant?: TypographyVariant;
  className?: string;
}

interface SettingsSectionProps {
  title?: ReactNode;
  titleProps?: SectionTextProps;
  footer?: ReactNode;
  footerProps?: SectionTextProps;
  children?: ReactNode;
}

export function SettingsSection({ title, titleProps, footer, footerProps, children }: SettingsSectionProps) {
  return (
    <View className="gap-2">
      {title ? (
        <Text
          variant={titleProps?.variant ?? "ppmoriSubheadingHigh"}
          role="heading"
          maxFontSize={24}
          className={cn("px-4 pt-2 text-neutral-stronger", titleProps?.className)}
        >
          {title}
        </Text>
      ) : null}
      <View className="overflow-hidden rounded-3xl bg-transparent-fills-thick">{children}</View>
      {footer ? (
        <Text
          variant={footerProps?.variant ?? "caption1Normal"}
          maxFontSize={20}
          className={cn("px-4 text-neutral-strong", footerProps?.className)}
        >
          {footer}
        </Text>
      ) : null}
    </View>
  );
}

export function SettingsScrollView({ className, ...props }: ComponentProps<typeof ScrollView>) {
  return (
    <ScrollView
      contentInsetAdjustmentBehavior="automatic"
      className={cn("flex-1 bg-neutral-strongest", className)}
      {...props}
    />
  );
}
