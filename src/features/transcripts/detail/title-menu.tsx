import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useWindowSize } from "#/src/platform/window";
import { getHeaderTransitionStyle } from "../search/header-layers";
import type { TranscriptDetailController } from "./use-transcript-detail-controller";

const HEADER_TITLE_HEIGHT = 44;
const ANDROID_HEADER_EDGE_PADDING = 16;
const ANDROID_HEADER_BACK_BUTTON_SIZE = 44;
const ANDROID_HEADER_ACTION_BUTTON_SIZE = 44;
const ANDROID_HEADER_BACK_TITLE_GAP = 8;
const ANDROID_HEADER_TITLE_ACTIONS_GAP = 8;
const ANDROID_HEADER_TITLE_OFFSET_X = -8;
const ANDROID_HEADER_ACTIONS_GAP = 8;
const ANDROID_TITLE_ICON_SIZE = 20;

/** What the header's other controls leave of the window. */
function getTitleWidth(windowWidth: number, canCall: boolean): number {
  const actions = canCall
    ? 2 * ANDROID_HEADER_ACTION_BUTTON_SIZE + ANDROID_HEADER_ACTIONS_GAP
    : ANDROID_HEADER_ACTION_BUTTON_SIZE;
  const taken =
    2 * ANDROID_HEADER_EDGE_PADDING +
    ANDROID_HEADER_BACK_BUTTON_SIZE +
    ANDROID_HEADER_BACK_TITLE_GAP +
    ANDROID_HEADER_TITLE_ACTIONS_GAP +
    actions;
  return Math.max(0, windowWidth - taken);
}

interface HeaderPartProps {
  ctrl: TranscriptDetailController;
  visible?: boolean;
}

/** The title is the button of what can be done with the transcript. */
export function TranscriptTitleMenu({ ctrl, visible = true }: HeaderPartProps) {
  const { t } = useLingui();
  const { background, text } = useTheme().tokens.colors;
  const width = getTitleWidth(useWindowSize().width, ctrl.canCall);
  return (
    <Animated.View
      style={[
        { width, pointerEvents: visible ? "auto" : "none" },
        getHeaderTransitionStyle(visible, ANDROID_HEADER_TITLE_OFFSET_X),
      ]}
    >
      <DropdownMenu
        expanded={ctrl.menuVisible}
        onDismissRequest={ctrl.closeMenu}
        containerColor={background.neutral.strong}
        offset={{ y: 4 }}
        items={[
          { text: t`Search`, color: text.neutral.strongest, onPress: ctrl.enterSearch },
          { text: t`Rename transcript`, color: text.neutral.strongest, onPress: ctrl.renameTranscript },
          "divider",
          { text: t`Delete transcript`, color: text.danger.stronger, onPress: ctrl.confirmDelete },
        ]}
      >
        <Pressable
          role="button"
          aria-haspopup="menu"
          aria-expanded={ctrl.menuVisible}
          onPress={ctrl.openMenu}
          className="flex-row items-center gap-2 rounded-full bg-neutral-strong px-3 active:opacity-80"
          style={{ height: HEADER_TITLE_HEIGHT }}
        >
          <View className="min-w-0 flex-1">
            <Text
              variant="ppmoriSubheadingHigh"
              allowFontScaling={false}
              numberOfLines={1}
              adjustsFontSizeToFit
              minimumFontScale={0.65}
              className="text-neutral-strongest"
            >
              {ctrl.title}
            </Text>
            {ctrl.subtitle ? (
              <Text
                variant="caption2Normal"
                allowFontScaling={false}
                numberOfLines={1}
                className="text-neutral-strong"
              >
                {ctrl.subtitle}
              </Text>
            ) : null}
          </View>
          <MavuIcon name="ellipsis" size={ANDROID_TITLE_ICON_SIZE} className="text-icon-neutral-strongest" />
        </Pressable>
      </DropdownMenu>
    </Animated.View>
  );
}

const ROUND_BUTTON = "size-11 items-center justify-center rounded-full active:opacity-70";

export function HeaderRightFallback({ ctrl, visible = true }: HeaderPartProps) {
  const { t } = useLingui();
  if (!ctrl.canShareTranscript && !ctrl.canCall) return null;
  return (
    <Animated.View
      className="flex-row items-center"
      style={[
        { gap: ANDROID_HEADER_ACTIONS_GAP, pointerEvents: visible ? "auto" : "none" },
        getHeaderTransitionStyle(visible),
      ]}
    >
      {ctrl.canShareTranscript ? (
        <Pressable
          role="button"
          aria-label={t`Share transcript`}
          accessibilityHint={t`Opens sharing options for this transcript.`}
          onPress={() => void ctrl.shareTranscript()}
          className={`${ROUND_BUTTON} bg-neutral-strong`}
        >
          <MavuIcon name="share" size={24} className="text-icon-neutral-strongest" />
        </Pressable>
      ) : null}
      {ctrl.canCall ? (
        <Pressable
          role="button"
          aria-label={t`Call back`}
          accessibilityHint={t`Starts a call to the transcript phone number.`}
          onPress={ctrl.callBack}
          className={`${ROUND_BUTTON} bg-success-stronger-default`}
        >
          <MavuIcon name="phone-filled" size={24} className="text-icon-onbrand-stronger" />
        </Pressable>
      ) : null}
    </Animated.View>
  );
}
