import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { SettingsPage, SwitchRow } from "../rows";
import { MESSAGE_TITLES } from "./message-titles";
import { useQuickRepliesController } from "./use-quick-replies-controller";

interface MessageSectionProps {
  title: string;
  testIDPrefix: string;
  messagePreview: string;
  onEditMessage: () => void;
  viewOnCallScreen: boolean;
  onViewOnCallScreenChange: (value: boolean) => void;
  sendAsCallStarts?: boolean;
  onSendAsCallStartsChange?: (value: boolean) => void;
}

function MessageSection({
  title,
  testIDPrefix,
  messagePreview,
  onEditMessage,
  viewOnCallScreen,
  onViewOnCallScreenChange,
  sendAsCallStarts,
  onSendAsCallStartsChange,
}: MessageSectionProps) {
  const { t } = useLingui();
  return (
    <SettingsSection title={title}>
      <SettingsRow.Root showSeparator={false} testID={`${testIDPrefix}-message`} onPress={onEditMessage}>
        <SettingsRow.Title className="shrink-0">{t`Message`}</SettingsRow.Title>
        <View className="ml-auto max-w-[55%] flex-1 flex-row items-center justify-end gap-1">
          <Text numberOfLines={1} maxFontSize={24} className="shrink text-neutral-weak">
            {messagePreview}
          </Text>
          <SettingsRow.Chevron />
        </View>
      </SettingsRow.Root>
      <SwitchRow
        title={t`View on call screen`}
        testID={`${testIDPrefix}-view-on-call-screen`}
        value={viewOnCallScreen}
        onValueChange={onViewOnCallScreenChange}
      />
      {sendAsCallStarts !== undefined && onSendAsCallStartsChange ? (
        <SwitchRow
          title={t`Send as call starts`}
          testID={`${testIDPrefix}-send-as-call-starts`}
          value={sendAsCallStarts}
          onValueChange={onSendAsCallStartsChange}
        />
      ) : null}
    </SettingsSection>
  );
}

export function QuickRepliesScreen() {
  const { t } = useLingui();
  const ctrl = useQuickRepliesController();
  return (
    <SettingsPage>
      <MessageSection
        title={t(MESSAGE_TITLES.intro)}
        testIDPrefix="quick-replies-intro"
        messagePreview={ctrl.introMessage.message}
        onEditMessage={ctrl.handleEditIntroMessage}
        viewOnCallScreen={ctrl.introMessage.viewOnCallScreen}
        onViewOnCallScreenChange={(viewOnCallScreen) => ctrl.handleIntroChange({ viewOnCallScreen })}
        sendAsCallStarts={ctrl.introMessage.sendAsCallStarts}
        onSendAsCallStartsChange={(sendAsCallStarts) => ctrl.handleIntroChange({ sendAsCallStarts })}
      />
      <MessageSection
        title={t(MESSAGE_TITLES.wait)}
        testIDPrefix="quick-replies-wait"
        messagePreview={ctrl.waitMessage.message}
        onEditMessage={ctrl.handleEditWaitMessage}
        viewOnCallScreen={ctrl.waitMessage.viewOnCallScreen}
        onViewOnCallScreenChange={(viewOnCallScreen) => ctrl.handleWaitChange({ viewOnCallScreen })}
      />
      <MessageSection
        title={t(MESSAGE_TITLES.repeat)}
        testIDPrefix="quick-replies-repeat"
        messagePreview={ctrl.repeatMessage.message}
        onEditMessage={ctrl.handleEditRepeatMessage}
        viewOnCallScreen={ctrl.repeatMessage.viewOnCallScreen}
        onViewOnCallScreenChange={(viewOnCallScreen) => ctrl.handleRepeatChange({ viewOnCallScreen })}
      />
    </SettingsPage>
  );
}
