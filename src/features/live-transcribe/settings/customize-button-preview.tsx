import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { TabIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { LiveTranscribeButton } from "../floating-button/live-transcribe-button";
import type { OverlayPosition } from "../settings-store";

const PLACES = { left: "items-start", center: "items-center", right: "items-end" } as const;
const TAB_LABEL = { fontFamily: "Inter-Medium", fontSize: 10, lineHeight: 13 };

interface CustomizeButtonPreviewProps {
  display: "full" | "icon";
  position: OverlayPosition;
}

/** The button over a drawing of the tab bar. */
export function CustomizeButtonPreview({ display, position }: CustomizeButtonPreviewProps) {
  const { t } = useLingui();
  const { icon, miscellaneous } = useTheme().tokens.colors;
  const tabs = [
    { icon: "ic_tab_recents", label: t`Recents` },
    { icon: "ic_tab_contacts", label: t`Contacts` },
    { icon: "ic_tab_dialer", label: t`Dialer` },
    { icon: "ic_tab_voicemail", label: t`Voicemail` },
    { icon: "ic_tab_settings", label: t`Settings` },
  ] as const;
  return (
    <View
      testID="live-transcribe-button-preview"
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="pointer-events-none h-[154px] justify-end rounded-[20px] border border-neutral-weaker p-3"
      style={{ backgroundColor: miscellaneous.sheet.background.neutral }}
    >
      <View className="h-[57px] flex-row items-center rounded-[20px] bg-neutral-strong px-3 shadow-light">
        {tabs.map((tab) => (
          <View key={tab.icon} className="min-w-0 flex-1 basis-0 items-center gap-1">
            <View testID="preview-tab-icon-slot" className="h-4 items-center justify-center">
              <TabIcon name={tab.icon} size={16} color={icon.neutral.weaker} />
            </View>
            <Text allowFontScaling={false} numberOfLines={1} className="text-neutral-weak" style={TAB_LABEL}>
              {tab.label}
            </Text>
          </View>
        ))}
      </View>
      <View
        testID="live-transcribe-button-preview-position"
        className={`absolute inset-x-6 bottom-20 ${PLACES[position]}`}
      >
        <LiveTranscribeButton variant={display} label={t`Live Transcribe`} />
      </View>
    </View>
  );
}
