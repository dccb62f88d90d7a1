/*
 * Lays a list of panels and the chosen panel's detail side by side in a row twice the measured
 * width, and shifts that row to reveal one or the other. Nothing is drawn until onLayout has given
 * a width. Choosing a panel mounts its detail before the slide starts, and going back unmounts it
 * after the slide.
 */
import { useRef, useState } from "react";
import { ScrollView, View } from "react-native";
import Animated, { Easing, useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { DebugPanelDetail } from "../panels/debug-panel-detail";
import { DebugPanelList } from "../panels/debug-panel-list";

const SLIDE = { duration: 250, easing: Easing.out(Easing.cubic) };

/** The list of panels; the chosen one slides in from the right. */
export function DebugFeaturesTab() {
  const [panelId, setPanelId] = useState<string>();
  const [width, setWidth] = useState(0);
  const offset = useSharedValue(0);
  const clearing = useRef<ReturnType<typeof setTimeout>>(undefined);
  const slide = useAnimatedStyle(() => ({ transform: [{ translateX: offset.get() }] }));
  const isOnList = panelId === undefined;

  const select = (id: string) => {
    // Without this, choosing a panel within 250 ms of going back would let the earlier timer empty
    // the new detail.
    clearTimeout(clearing.current);
    setPanelId(id);
    offset.set(withTiming(-width, SLIDE));
  };
  const goBack = () => {
    offset.set(withTiming(0, SLIDE));
    // The detail stays mounted while it slides out, so the user doesn't see it go blank midway.
    clearing.current = setTimeout(() => setPanelId(undefined), SLIDE.duration);
  };

  return (
    <View
      className="flex-1 overflow-hidden"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      {width > 0 ? (
        <Animated.View style={[{ flex: 1, flexDirection: "row", width: 2 * width }, slide]}>
          <ScrollView
            aria-hidden={!isOnList}
            showsVerticalScrollIndicator={false}
            style={{ width, flexGrow: 0 }}
            contentContainerClassName="px-5 pb-8"
          >
            <DebugPanelList onSelect={select} />
          </ScrollView>
          <View style={{ width }}>
            {panelId === undefined ? null : <DebugPanelDetail panelId={panelId} onBack={goBack} />}
          </View>
        </Animated.View>
      ) : null}
    </View>
  );
}
