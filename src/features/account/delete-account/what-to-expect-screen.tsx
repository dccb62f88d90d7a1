import { Trans, useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { busy } from "#/src/design-system/busy";
import { Button } from "#/src/design-system/button";
import { useSpinnerColor } from "#/src/design-system/button-frame";
import { cn } from "#/src/design-system/cn";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { Notice } from "#/src/design-system/notice";
import { Spinner } from "#/src/design-system/spinner";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import { StepFooter, StepIcon, StepTitle } from "./step-parts";
import { useWhatToExpectController } from "./use-what-to-expect-controller";

const MAX_BUTTON_FONT_SIZE = 24;
/** On lower screens the buttons scroll with the text. This is the limit at normal text size. */
const ROOM_FOR_FOOTER = 430;

const Point = ({ children }: { children: string }) => (
  <View className="flex-row gap-2">
    <Text variant="body2Normal" aria-hidden className="text-neutral-strongest">
      •
    </Text>
    <Text variant="body2Normal" className="flex-1 text-neutral-strongest">
      {children}
    </Text>
  </View>
);

function DeleteButton({ deleting, onPress }: { deleting: boolean; onPress: () => void }) {
  const { t } = useLingui();
  const spinnerColor = useSpinnerColor("red");
  return (
    <Button
      variant="red"
      size="lg"
      disabled={deleting}
      {...busy(deleting)}
      onPress={onPress}
      className="opacity-100"
      testID="delete-account-confirm-delete"
    >
      <Text
        variant="body2High"
        maxFontSize={MAX_BUTTON_FONT_SIZE}
        className={cn("text-center", deleting && "opacity-0")}
      >
        {t`I understand. Delete my account`}
      </Text>
      {deleting ? (
        <Spinner
          color={spinnerColor}
          style={{ position: "absolute", inset: 0 }}
          testID="delete-account-confirm-delete-spinner"
        />
      ) : null}
    </Button>
  );
}

export function WhatToExpectScreen() {
  const { t } = useLingui();
  const ctrl = useWhatToExpectController();
  const background = useTheme().tokens.colors.miscellaneous.sheet.background.neutral;
  const hasRoomForFooter = useWindowSize().height / useFontScale() >= ROOM_FOR_FOOTER;
  const buttons = (
    <>
      <DeleteButton deleting={ctrl.deleting} onPress={() => void ctrl.onConfirmDelete()} />
      <Button variant="naked" size="lg" onPress={ctrl.onCancel}>
        <Text
          variant="body2High"
          maxFontSize={MAX_BUTTON_FONT_SIZE}
          className="text-center"
        >{t`Give Mavu another try`}</Text>
      </Button>
    </>
  );
  return (
    <View className="flex-1">
      <View className="flex-1">
        <ScrollView
          showsVerticalScrollIndicator={false}
          alwaysBounceVertical={false}
          contentContainerClassName="gap-5 px-6 pt-4 pb-6"
        >
          <StepIcon name="warning-chat" />
          <StepTitle>{t`What to expect after deletion`}</StepTitle>
          <Notice accessible type="warning">
            <Text variant="body2Normal">
              <Trans>
                Deleting your account is <Text variant="body2High">permanent and irreversible.</Text>
              </Trans>
            </Text>
          </Notice>
          <View className="gap-3 rounded-3xl bg-transparent-fills-thick p-5">
            <Point>{t`You will lose your unique Mavu number and won't be able to recover it.`}</Point>
            <Point>
              {t`Any information associated with your account, including call transcripts, call history, and your personal information will be deleted permanently.`}
            </Point>
          </View>
          {hasRoomForFooter ? null : buttons}
        </ScrollView>
        <LinearGradient
          colors={[`${background}00`, background]}
          style={{ position: "absolute", left: 0, right: 0, bottom: 0, height: 16, pointerEvents: "none" }}
        />
      </View>
      <StepFooter>{hasRoomForFooter ? buttons : null}</StepFooter>
    </View>
  );
}
