import { useLingui } from "@lingui/react/macro";
import Animated, { Easing, FadeIn, FadeOut, LinearTransition } from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { toast } from "#/src/design-system/toast";
import { DialerContactMenu } from "./dialer-contact-menu";

const CONTACT_MENU_ENTERING = FadeIn.duration(180);
const CONTACT_MENU_EXITING = FadeOut.duration(120);
const DIALER_ACTION_ROW_LAYOUT_TRANSITION = LinearTransition.duration(180).easing(Easing.linear);

const FADING = { entering: CONTACT_MENU_ENTERING, exiting: CONTACT_MENU_EXITING };
const CELL = "size-14 items-center justify-center";

interface DialerActionRowProps {
  top: number;
  shouldShowContactMenu: boolean;
  hasNoConnection: boolean;
  onCreateNewContact: () => void;
  onAddToExistingContact: () => void;
}

/** The buttons in the corner above the number: one to save it as a contact, one that says there is no connection. */
export function DialerActionRow({
  top,
  shouldShowContactMenu,
  hasNoConnection,
  ...contactMenu
}: DialerActionRowProps) {
  if (!shouldShowContactMenu && !hasNoConnection) return null;
  return (
    <Animated.View {...FADING} className="absolute right-0 z-10 h-14 flex-row" style={{ top }}>
      {shouldShowContactMenu ? (
        <Animated.View {...FADING} layout={DIALER_ACTION_ROW_LAYOUT_TRANSITION} className={CELL}>
          <DialerContactMenu {...contactMenu} />
        </Animated.View>
      ) : null}
      {hasNoConnection ? (
        <Animated.View {...FADING} layout={DIALER_ACTION_ROW_LAYOUT_TRANSITION} className={CELL}>
          <NoConnectionButton />
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}

function NoConnectionButton() {
  const { t } = useLingui();
  const message = t`No internet connection`;
  return (
    <IconButton
      variant="naked"
      accessibilityLabel={message}
      accessibilityHint={t`Shows why calls may be unavailable`}
      onPress={() =>
        toast(message, {
          id: "dialer-no-internet-connection",
          icon: <MavuIcon name="no-wifi" size={20} className="text-icon-invert-strong" />,
        })
      }
    >
      <MavuIcon name="no-wifi" className="text-icon-neutral-strong" />
    </IconButton>
  );
}
