import type { ReactNode } from "react";
import { Pressable, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { Text, TextClassContext } from "#/src/design-system/text";
import type { CallFooterAccessory } from "../engine/types";
import type {
  MavuRelayCallViewProps,
  NativeRelayCallOverlayAction,
  NativeRelayCallOverlayIcon,
  RelayCallOverlayItem,
} from "./contract";

const OVERLAY_ICONS: Record<NativeRelayCallOverlayIcon, MavuIconName> = {
  microphone: "mute",
  phone: "phone",
  reconnecting: "no-connection",
};

/** Notices grow less than other texts: the room above them belongs to the captions. */
const MAX_FONT_SIZE = 19;

interface NoticeProps {
  icon: MavuIconName;
  children: ReactNode;
  actions?: ReactNode;
  accent?: boolean;
}

/** A line of news about the call, with what can be done about it. */
const CallNotice = ({ icon, children, actions, accent = false }: NoticeProps) => (
  <TextClassContext value={accent ? "text-brand-strongest" : "text-neutral-strongest"}>
    <View
      accessibilityLiveRegion="polite"
      className={cn(
        "min-h-12 w-full flex-row flex-wrap content-center items-center gap-x-3 gap-y-1 rounded-3xl py-1 pl-4",
        actions ? "pr-1" : "pr-4",
        accent ? "bg-brand-weakest-enabled" : "bg-neutral-weak",
      )}
    >
      <Icon name={icon} className="size-5" />
      <View className="min-w-32 flex-1">{children}</View>
      {actions}
    </View>
  </TextClassContext>
);

interface ActionProps {
  label: string;
  /** Explains the button to users of a screen reader, who may find it before the text beside it. */
  hint?: string;
  danger?: boolean;
  onPress: () => void;
}

const NoticeAction = ({ label, hint, danger = false, onPress }: ActionProps) => (
  <Button variant={danger ? "red" : "primary"} accessibilityHint={hint} onPress={onPress}>
    <Text variant="subheadingHigh" maxFontSize={MAX_FONT_SIZE}>
      {label}
    </Text>
  </Button>
);

function OverlayText({ text, emphasizedText }: Pick<RelayCallOverlayItem, "text" | "emphasizedText">) {
  const start = emphasizedText ? text.lastIndexOf(emphasizedText) : -1;
  if (!emphasizedText || start < 0) return <Text maxFontSize={MAX_FONT_SIZE}>{text}</Text>;
  return (
    <Text maxFontSize={MAX_FONT_SIZE}>
      {text.slice(0, start)}
      <Text variant="body2High" maxFontSize={MAX_FONT_SIZE}>
        {emphasizedText}
      </Text>
      {text.slice(start + emphasizedText.length)}
    </Text>
  );
}

/** A small notice that only informs; several share a row. */
const Chip = ({ icon, text }: { icon: MavuIconName; text: string }) => (
  <View
    accessibilityLiveRegion="polite"
    className="min-h-9 flex-row items-center gap-2 rounded-full bg-neutral-weak px-4 py-1"
  >
    <Icon name={icon} className="size-5 text-neutral-strong" />
    <Text variant="subheadingNormal" maxFontSize={MAX_FONT_SIZE} className="shrink text-neutral-strong">
      {text}
    </Text>
  </View>
);

interface OverlayItemProps {
  item: RelayCallOverlayItem;
  onAction: (action: NativeRelayCallOverlayAction) => void;
}

const OverlayItem = ({ item, onAction }: OverlayItemProps) => {
  const { kind, icon, action, actionLabel, secondaryAction, secondaryActionLabel } = item;
  const actions = [
    { action, label: actionLabel },
    { action: secondaryAction, label: secondaryActionLabel },
  ].flatMap(({ action, label }) => (action && label ? [{ action, label }] : []));
  const shownIcon = kind === "held-call-banner" || !icon ? "pause-circle" : OVERLAY_ICONS[icon];
  if (actions.length === 0) return <Chip icon={shownIcon} text={item.text} />;
  return (
    <CallNotice
      icon={shownIcon}
      actions={
        <View className="flex-row gap-2">
          {actions.map(({ action, label }) => (
            <NoticeAction
              key={action}
              label={label}
              hint={item.text}
              danger={action === "end-held-call"}
              onPress={() => onAction(action)}
            />
          ))}
        </View>
      }
    >
      <OverlayText text={item.text} emphasizedText={item.emphasizedText} />
    </CallNotice>
  );
};

interface FooterAccessoryProps {
  accessory: CallFooterAccessory;
  onPress: (action: string) => void;
}

function FooterAccessory({ accessory, onPress }: FooterAccessoryProps) {
  const { action, actionLabel, icon, text, textWeight, tone } = accessory;
  const notice = (
    <CallNotice
      icon={icon}
      accent={tone === "accent"}
      actions={
        action && actionLabel ? <NoticeAction label={actionLabel} onPress={() => onPress(action)} /> : null
      }
    >
      <Text variant={textWeight === "bold" ? "body2High" : "body2Normal"} maxFontSize={MAX_FONT_SIZE}>
        {text}
      </Text>
    </CallNotice>
  );
  // Without a button of its own, the whole notice is one.
  if (!action || actionLabel) return notice;
  return (
    <Pressable role="button" onPress={() => onPress(action)} className="w-full active:opacity-70">
      {notice}
    </Pressable>
  );
}

type CallNoticesProps = Pick<
  MavuRelayCallViewProps,
  | "captionsEnabled"
  | "footerAccessories"
  | "onCaptionsToggle"
  | "onFooterAccessoryPress"
  | "onOverlayActionPress"
  | "overlayItems"
  | "strings"
>;

/** The notices stand under the transcript, where they don't cover the newest words and a thumb reaches them. */
export function CallNotices({
  captionsEnabled,
  footerAccessories,
  overlayItems,
  strings,
  ...on
}: CallNoticesProps) {
  if (captionsEnabled && footerAccessories.length === 0 && overlayItems.length === 0) return null;
  return (
    <View className="flex-row flex-wrap gap-2">
      {overlayItems.map((item) => (
        <OverlayItem
          key={item.id}
          item={item}
          onAction={(action) => on.onOverlayActionPress({ action, itemId: item.id })}
        />
      ))}
      {captionsEnabled ? null : (
        <CallNotice
          icon="captions-disabled"
          actions={<NoticeAction label={strings.enableCaptions} onPress={() => on.onCaptionsToggle()} />}
        >
          <Text maxFontSize={MAX_FONT_SIZE}>{strings.captionsDisabled}</Text>
        </CallNotice>
      )}
      {footerAccessories.map((accessory) => (
        <FooterAccessory
          key={accessory.id}
          accessory={accessory}
          onPress={(action) => on.onFooterAccessoryPress({ action })}
        />
      ))}
    </View>
  );
}
