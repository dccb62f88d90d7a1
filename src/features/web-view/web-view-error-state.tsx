import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon, MavuIcon } from "#/src/design-system/icon";
import { LiveRegion } from "#/src/design-system/live-region";
import { Text } from "#/src/design-system/text";

interface WebViewErrorStateProps {
  title: string;
  retryLabel: string;
  description?: string;
  onRetry: () => void;
}

export const WebViewErrorState = ({ title, retryLabel, description, onRetry }: WebViewErrorStateProps) => (
  <LiveRegion isUrgent className="flex-1 items-center justify-center gap-4 px-6">
    <MavuIcon name="toast-warning" size={40} className="text-icon-neutral-stronger" />
    <View className="gap-2">
      <Text variant="title3High" className="text-center text-neutral-strongest">
        {title}
      </Text>
      {description ? (
        <Text variant="caption1Normal" className="text-center text-neutral-stronger">
          {description}
        </Text>
      ) : null}
    </View>
    <Button variant="neutral" onPress={onRetry}>
      <Icon name="rotate-ccw" className="size-5" />
      <Text variant="body2High">{retryLabel}</Text>
    </Button>
  </LiveRegion>
);
