import { isValidElement, type ReactElement } from "react";
import { View } from "react-native";
import { cn } from "../cn";
import { Text, useCappedTextStyle } from "../text";
import { isToastAction } from "./api";
import { useToast } from "./context";
import type { ToastAction, ToastText } from "./store";
import { ToastButton } from "./toast-button";
import { ToastStringText } from "./toast-string-text";

const TITLE_SIZE = { fontSize: 16, lineHeight: 20, maxFontSize: 22 };
const DESCRIPTION_SIZE = { fontSize: 12, lineHeight: 16, maxFontSize: 22 };

function Line({ text, size, className }: { text: ToastText; size: typeof TITLE_SIZE; className?: string }) {
  const style = useCappedTextStyle(size);
  if (typeof text !== "string") return text;
  return (
    <ToastStringText key={text} numberOfLines={4} className={className} style={style}>
      {text}
    </ToastStringText>
  );
}

interface ActionProps {
  action: ToastAction | ReactElement | undefined;
  className?: string;
  textClassName?: string;
  afterPress?: () => void;
}

function Action({ action, className, textClassName, afterPress }: ActionProps) {
  const style = useCappedTextStyle(TITLE_SIZE);
  if (!isToastAction(action)) return isValidElement(action) ? action : null;
  const press = () => {
    action.onClick();
    afterPress?.();
  };
  return (
    <ToastButton label={action.label} onPress={press} className={cn("shrink-0 justify-center", className)}>
      <Text allowFontScaling={false} className={textClassName} style={style}>
        {action.label}
      </Text>
    </ToastButton>
  );
}

/** The standard card: icon, texts, and what can be done. */
export function ToastContent() {
  const { toast, icon, closeIcon, classes, dismiss, closeButton } = useToast();
  return (
    <View className="w-full items-center px-5" pointerEvents="box-none">
      <View className={cn(classes.card, "max-w-full flex-row items-center gap-3", toast.className)}>
        {icon && <View className="size-5 shrink-0 items-center justify-center">{icon}</View>}
        <View className="min-w-0 shrink gap-0.5">
          {toast.title !== undefined && (
            <Line text={toast.title} size={TITLE_SIZE} className={classes.title} />
          )}
          {toast.description != null && (
            <Line text={toast.description} size={DESCRIPTION_SIZE} className={classes.description} />
          )}
        </View>
        <Action action={toast.action} className={classes.action} textClassName={classes.actionText} />
        <Action
          action={toast.cancel}
          className={classes.cancel}
          textClassName={classes.cancelText}
          afterPress={dismiss}
        />
        {closeButton && closeIcon && toast.dismissible !== false && (
          <ToastButton
            label="Dismiss notification"
            onPress={dismiss}
            className="-mr-1 size-8 items-center justify-center"
          >
            {closeIcon}
          </ToastButton>
        )}
      </View>
    </View>
  );
}
