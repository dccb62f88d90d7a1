/*
 * Draws the modal dialog for an alert of at most two buttons. It picks one cancel and one confirm
 * button from the request, and each way out ends in the same answer function. The backdrop and the
 * system's request to close count as cancel. Colours come in as props from the host, and the theme
 * around the dialog is set to the same colour scheme.
 */
import type { ReactNode } from "react";
import { Pressable, ScrollView, StyleSheet, View } from "react-native";
import { useFontScale } from "#/src/platform/window";
import { Text } from "../text";
import { MavuThemeProvider } from "../theme";
import { windowName } from "../window-name";
import { AlertWindow } from "./alert-window";
import type { AlertColors } from "./host";
import { type AlertRequest, findCancel } from "./presenter";
import { type AlertTextRole, getCappedAlertComposeTextStyle } from "./text-styles";

/** In effect no limit: the sizes passed on are capped already. */
const UNCAPPED = 10;

/** From here on the confirm button stands apart from the edge of the dialog. */
const LARGE_FONT_SCALE = 1.4;

interface DialogTextProps {
  part: AlertTextRole;
  color: string;
  children: ReactNode;
}

function DialogText({ part, color, children }: DialogTextProps) {
  // React Native multiplies the size by the font scale again when it draws, so the function needs
  // the current scale: at scale 2 a title size of 16 ends up 32 high.
  const { fontSize, lineHeight } = getCappedAlertComposeTextStyle(part, useFontScale());
  return (
    <Text
      variant={part === "button" ? "body2High" : "body2Normal"}
      maxFontSizeMultiplier={UNCAPPED}
      accessibilityRole={part === "title" ? "header" : undefined}
      style={{ fontSize, lineHeight, color }}
    >
      {children}
    </Text>
  );
}

interface AlertDialogProps extends AlertColors {
  request: AlertRequest;
  /**
   * Takes the alert off the screen; the dialog keeps no open state of its own.
   */
  onClose: () => void;
}

/** An alert of one or two buttons. */
export function AlertDialog({ request, onClose, ...colors }: AlertDialogProps) {
  const fontScale = useFontScale();
  // Undefined when the request has no cancel button: none is drawn then, and the backdrop closes
  // the alert without calling a handler.
  const cancel = findCancel(request.buttons);
  // The first button that isn't a cancel; a second one is not shown. For a lone cancel button this
  // is undefined, and the confirm button then reads OK, has the normal colour and only closes.
  const confirm = request.buttons.find((button) => button.style !== "cancel");
  // Closes before it calls the handler, because the handler may show the next alert. Closing
  // afterwards would clear the host's state and remove that new alert.
  const answer = (button: typeof cancel) => {
    onClose();
    button?.onPress?.();
  };

  // The card grows no higher than the space in the window, and only the message shrinks and
  // scrolls, so title and buttons stay in view under a long text. The card needs its z-10: the
  // backdrop comes later in the tree and would otherwise cover it.
  return (
    <AlertWindow onRequestClose={() => answer(cancel)}>
      <MavuThemeProvider preference={colors.colorScheme}>
        <View className="flex-1 items-center justify-center px-8 py-12">
          <View
            role="alertdialog"
            {...windowName(request.title)}
            className="z-10 max-h-full w-full max-w-[560px] gap-4 border border-neutral-weakest p-6"
            style={{ backgroundColor: colors.containerColor, borderRadius: 28 }}
          >
            <DialogText part="title" color={colors.titleColor}>
              {request.title}
            </DialogText>
            {request.message ? (
              <ScrollView className="shrink grow-0">
                <DialogText part="message" color={colors.textColor}>
                  {request.message}
                </DialogText>
              </ScrollView>
            ) : null}
            <View className="flex-row flex-wrap items-start justify-end gap-2 pt-2">
              {cancel && (
                <Pressable
                  role="button"
                  onPress={() => answer(cancel)}
                  className="min-h-11 justify-center rounded-full border px-6 py-2 active:opacity-70"
                  style={{ borderColor: colors.buttonColor }}
                >
                  <DialogText part="button" color={colors.buttonColor}>
                    {cancel.text}
                  </DialogText>
                </Pressable>
              )}
              <Pressable
                role="button"
                onPress={() => answer(confirm)}
                className="min-h-11 justify-center rounded-full px-6 py-2 active:opacity-70"
                style={{
                  backgroundColor:
                    confirm?.style === "destructive" ? colors.destructiveColor : colors.buttonColor,
                  marginBottom: fontScale >= LARGE_FONT_SCALE ? 8 : 0,
                }}
              >
                <DialogText part="button" color={colors.buttonForegroundColor}>
                  {confirm?.text ?? "OK"}
                </DialogText>
              </Pressable>
            </View>
          </View>
          {/* After the dialog, which the focus enters first. */}
          <Pressable
            accessible={false}
            tabIndex={-1}
            onPress={() => answer(cancel)}
            style={[StyleSheet.absoluteFill, { backgroundColor: "rgba(0,0,0,0.32)" }]}
          />
        </View>
      </MavuThemeProvider>
    </AlertWindow>
  );
}
