import { AccessibilityInfo, type HostInstance } from "react-native";
import type { AccessibilitySeam } from "./contract";

export const accessibility: AccessibilitySeam = {
  isScreenReaderEnabled: () => AccessibilityInfo.isScreenReaderEnabled(),
  isReduceMotionEnabled: () => AccessibilityInfo.isReduceMotionEnabled(),
  isGrayscaleEnabled: () => AccessibilityInfo.isGrayscaleEnabled(),
  isHighTextContrastEnabled: () => AccessibilityInfo.isHighTextContrastEnabled(),
  on: (event, listener) => AccessibilityInfo.addEventListener(event, listener),
  setFocus: (view) => {
    if (view) AccessibilityInfo.sendAccessibilityEvent(view as HostInstance, "focus");
  },
  announce: (message) => AccessibilityInfo.announceForAccessibility(message),
};
