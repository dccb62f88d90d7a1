import { View, type ViewProps } from "react-native";
import { getInitialInsets, useInsets } from "#/src/platform/window";

const BOTTOM_SHEET_ANDROID_BOTTOM_PADDING = 40;

interface BottomPadding {
  androidPadding?: number;
  /** For other platforms; has no effect here. */
  defaultPadding?: number;
}

/** Keeps a sheet's last control clear of the system's bar, also while a sheet reports no inset of its own. */
export function useBottomSheetBottomPadding({
  androidPadding = BOTTOM_SHEET_ANDROID_BOTTOM_PADDING,
}: BottomPadding = {}): number {
  return androidPadding + Math.max(useInsets().bottom, getInitialInsets()?.bottom ?? 0);
}

type BottomSheetContentViewProps = BottomPadding &
  Pick<ViewProps, "children" | "className" | "onLayout" | "style" | "testID">;

export function BottomSheetContentView({
  androidPadding,
  defaultPadding,
  style,
  ...props
}: BottomSheetContentViewProps) {
  const paddingBottom = useBottomSheetBottomPadding({ androidPadding, defaultPadding });
  return <View {...props} style={[style, { paddingBottom }]} />;
}
