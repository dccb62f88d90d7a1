/*
 * Draws an alert as a card with one row per button, for requests too long for the two-button
 * dialog. A press on a row or on the backdrop and the system's request to close all go through
 * answer, the latter two as cancel. Title, message and rows share one scroll view, so the last row
 * can be reached even when the card is higher than the screen.
 */
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { Text } from "../text";
import { useTheme } from "../theme";
import { windowName } from "../window-name";
import { AlertWindow } from "./alert-window";
import type { AlertColors } from "./host";
import { type AlertButton, type AlertRequest, findCancel } from "./presenter";
import { ALERT_RN_FONT_MULTIPLIERS } from "./text-styles";

interface MultiButtonAlertProps
  extends Pick<
    AlertColors,
    "titleColor" | "textColor" | "containerColor" | "buttonColor" | "destructiveColor"
  > {
  request: AlertRequest;
  onClose: () => void;
}

/** An alert of many buttons: a list, with the cancel button last. */
export function MultiButtonAlert({ request, onClose, ...colors }: MultiButtonAlertProps) {
  // Only the border shades are read from the theme here; the other colours come from the host as
  // props.
  const border = useTheme().tokens.colors.border.neutral;
  // Without a cancel button the backdrop has no label, and pressing it closes the alert without
  // calling a handler.
  const cancel = findCancel(request.buttons);
  // filter makes a new array, so the push below leaves the request's own list as it was. All
  // cancel buttons are taken out and only the first comes back: Cancel, Mobile, Work becomes
  // Mobile, Work, Cancel.
  const rows = request.buttons.filter((button) => button.style !== "cancel");
  if (cancel) rows.push(cancel);
  // The order matters: the host holds a single alert, so if a handler showed another one before
  // onClose ran, onClose would remove the new one.
  const answer = (button: AlertButton | undefined) => {
    onClose();
    button?.onPress?.();
  };

  // The backdrop fills the window and comes last, so the card needs z-10 to stay above it and get
  // its own presses. Font sizes are fixed here and maxFontSizeMultiplier limits how far the system
  // enlarges them, whereas the dialog works out its sizes beforehand.
  return (
    <AlertWindow onRequestClose={() => answer(cancel)}>
      <View className="flex-1 justify-center px-8 py-12">
        <View
          role="alert"
          // Otherwise a phone's screen reader says all texts of the card at once, and then each again.
          importantForAccessibility="no"
          // Takes the focus when the alert opens: none of its buttons is chosen yet.
          tabIndex={-1}
          {...windowName(request.title)}
          className="z-10 max-h-full w-full overflow-hidden web:outline-none"
          style={{
            backgroundColor: colors.containerColor,
            borderRadius: 28,
            borderWidth: 1,
            borderColor: border.weakest,
          }}
        >
          <ScrollView className="grow-0">
            <View className="gap-2 px-5 pt-5 pb-3">
              <Text
                variant="headlineHigh"
                accessibilityRole="header"
                className="text-center"
                maxFontSizeMultiplier={ALERT_RN_FONT_MULTIPLIERS.title}
                style={{ fontSize: 20, lineHeight: 26, color: colors.titleColor }}
              >
                {request.title}
              </Text>
              {request.message ? (
                <Text
                  className="text-center"
                  maxFontSizeMultiplier={ALERT_RN_FONT_MULTIPLIERS.message}
                  style={{ fontSize: 14, lineHeight: 20, color: colors.textColor }}
                >
                  {request.message}
                </Text>
              ) : null}
            </View>
            {rows.map((button, index) => (
              <Pressable
                // biome-ignore lint/suspicious/noArrayIndexKey: an alert's buttons never change
                key={index}
                role="button"
                onPress={() => answer(button)}
                className="min-h-12 items-center justify-center px-5 py-3 active:opacity-70"
                style={{ borderTopWidth: 1, borderTopColor: border.weaker }}
              >
                <Text
                  className="text-center"
                  maxFontSizeMultiplier={ALERT_RN_FONT_MULTIPLIERS.button}
                  style={{
                    fontSize: 16,
                    lineHeight: 22,
                    color: button.style === "destructive" ? colors.destructiveColor : colors.buttonColor,
                  }}
                >
                  {button.text}
                </Text>
              </Pressable>
            ))}
          </ScrollView>
        </View>
        {/* After the list, which the focus enters first. */}
        <Pressable
          role="button"
          aria-label={cancel?.text}
          onPress={() => answer(cancel)}
          style={[StyleSheet.absoluteFill, { backgroundColor: "rgba(0,0,0,0.35)" }]}
        />
      </View>
    </AlertWindow>
  );
}
