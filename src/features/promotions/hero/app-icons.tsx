import { Image, type ImageSourcePropType, View } from "react-native";
import mavuIcon from "#/assets/images/rebrand-mavu-app-icon.png";
import quendoIcon from "#/assets/images/rebrand-quendo-app-icon.png";

const SIZE = 80;
/** The pictures hold the icon's shadow, too: their size and place for an icon of 80. */
const ARTWORK = { side: 136, left: -28, top: -16 };

interface AppIconProps {
  size?: number;
}

function AppIconImage({ size = SIZE, source }: AppIconProps & { source: ImageSourcePropType }) {
  const scale = size / SIZE;
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={{ width: size, height: size, overflow: "visible" }}
    >
      <Image
        source={source}
        resizeMode="contain"
        style={{
          position: "absolute",
          left: ARTWORK.left * scale,
          top: ARTWORK.top * scale,
          width: ARTWORK.side * scale,
          height: ARTWORK.side * scale,
        }}
      />
    </View>
  );
}

export const QuendoAppIcon = (props: AppIconProps) => <AppIconImage {...props} source={quendoIcon} />;
export const MavuAppIcon = (props: AppIconProps) => <AppIconImage {...props} source={mavuIcon} />;
