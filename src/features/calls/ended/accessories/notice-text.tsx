import { Text, type TextProps, useCappedTextStyle } from "#/src/design-system/text";

const BODY_SIZES = { fontSize: 16, lineHeight: 20, maxFontSize: 22 };
const BUTTON_SIZES = { fontSize: 18, lineHeight: 22, maxFontSize: 28 };

/** The body of every accessory's card. */
export const CallEndedNoticeText = ({ style, ...props }: TextProps) => (
  <Text {...props} allowFontScaling={false} style={[useCappedTextStyle(BODY_SIZES), style]} />
);

/** The label of every accessory's button. */
export const CallEndedNoticeButtonText = ({ style, ...props }: TextProps) => (
  <Text
    variant="body1High"
    {...props}
    allowFontScaling={false}
    style={[useCappedTextStyle(BUTTON_SIZES), style]}
  />
);
