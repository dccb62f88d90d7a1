import { useState } from "react";
import { Pressable, View } from "react-native";
import { useCover } from "#/src/platform/cover";
import { cn } from "../cn";
import { useTheme } from "../theme";
import { placePopover } from "./placement";
import type { ActivePopover } from "./provider";

interface FloatingPopoverOverlayProps {
  popover: ActivePopover;
  hostWidth: number;
  onDismiss: () => void;
}

export function FloatingPopoverOverlay({ popover, hostWidth, onDismiss }: FloatingPopoverOverlayProps) {
  const layer = useTheme().tokens.zIndex.popover;
  const cover = useCover();
  const [measuredWidth, setMeasuredWidth] = useState<number>();
  const { maxWidth, left, top, arrowLeft, arrowTop } = placePopover(
    popover.anchor,
    popover,
    hostWidth,
    measuredWidth,
  );

  return (
    <View
      ref={cover}
      className="absolute inset-0"
      style={{ zIndex: layer, elevation: layer }}
      pointerEvents="box-none"
    >
      <Pressable accessible={false} tabIndex={-1} className="absolute inset-0" onPress={onDismiss} />
      <View
        className="absolute"
        style={{ left, top, maxWidth }}
        pointerEvents="box-none"
        onLayout={({ nativeEvent }) => {
          if (nativeEvent.layout.width > 0) setMeasuredWidth(nativeEvent.layout.width);
        }}
      >
        <View
          className={cn("absolute rotate-45", popover.pointerClassName)}
          style={{ left: arrowLeft, top: arrowTop, width: popover.pointerSize, height: popover.pointerSize }}
        />
        {popover.content({ dismiss: onDismiss })}
      </View>
    </View>
  );
}
