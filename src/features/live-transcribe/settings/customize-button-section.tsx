import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { SegmentedPicker } from "#/src/design-system/segmented-picker";
import { Text } from "#/src/design-system/text";
import type { OverlayPosition, OverlayVariant } from "../settings-store";
import { CustomizeButtonPreview } from "./customize-button-preview";

interface CustomizeButtonSectionProps {
  display: OverlayVariant;
  onDisplayChange: (display: OverlayVariant) => void;
  position: OverlayPosition;
  onPositionChange: (position: OverlayPosition) => void;
}

export function CustomizeButtonSection({
  display,
  onDisplayChange,
  position,
  onPositionChange,
}: CustomizeButtonSectionProps) {
  const { t } = useLingui();
  return (
    <View className="gap-4 rounded-3xl bg-transparent-fills-thick px-4 py-5">
      <Text variant="ppmoriBody1High" className="text-center text-neutral-stronger">
        {t`Customize Live Transcribe button`}
      </Text>
      <SegmentedPicker
        options={[
          { value: "full", label: t`Full Button` },
          { value: "icon", label: t`Icon only` },
          { value: "hidden", label: t`Don't show` },
        ]}
        value={display}
        onValueChange={onDisplayChange}
      />
      {display === "hidden" ? null : (
        <>
          <SegmentedPicker
            options={[
              { value: "left", label: t`Left` },
              { value: "center", label: t`Center` },
              { value: "right", label: t`Right` },
            ]}
            value={position}
            onValueChange={onPositionChange}
          />
          <CustomizeButtonPreview display={display} position={position} />
        </>
      )}
    </View>
  );
}
