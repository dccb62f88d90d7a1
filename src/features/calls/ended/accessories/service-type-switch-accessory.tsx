import { Trans, useLingui } from "@lingui/react/macro";
import { ServiceType } from "#/src/api/enums";
import { Button } from "#/src/design-system/button";
import { useCallEndedContext } from "../call-ended-context";
import { NoticeCard } from "./notice-card";
import { CallEndedNoticeButtonText, CallEndedNoticeText } from "./notice-text";
import { CallEndedAccessoryId } from "./types";

interface ServiceTypeProps {
  serviceType: ServiceType;
}

const ServiceTypeSwitchBody = ({ serviceType }: ServiceTypeProps) => (
  <CallEndedNoticeText>
    {serviceType === ServiceType.IP_CTS ? (
      <Trans>
        <CallEndedNoticeText variant="body2High">Not using the keyboard?</CallEndedNoticeText> Let’s update
        your service so calls work better.
      </Trans>
    ) : serviceType === ServiceType.IP_RELAY ? (
      <Trans>
        <CallEndedNoticeText variant="body2High">
          We noticed you use the keyboard on calls.
        </CallEndedNoticeText>{" "}
        Let’s update your service so calls work better.
      </Trans>
    ) : (
      <Trans>Let’s update your service so calls work better.</Trans>
    )}
  </CallEndedNoticeText>
);

const ServiceTypeSwitchSuccessBody = ({ serviceType }: ServiceTypeProps) => (
  <CallEndedNoticeText>
    {serviceType === ServiceType.IP_CTS ? (
      <Trans>
        Your service type has been updated. You'll now enjoy a better experience, suited for your needs!
      </Trans>
    ) : serviceType === ServiceType.IP_RELAY ? (
      <Trans>
        Your service type has been updated. The keyboard will now be available by default on future calls.
      </Trans>
    ) : (
      <Trans>Your service type has been updated.</Trans>
    )}
  </CallEndedNoticeText>
);

export function ServiceTypeSwitchAccessory() {
  const { t } = useLingui();
  const { suggestedServiceType, isSuccess, onPress } =
    useCallEndedContext().accessoryContext.serviceTypeSwitch;
  if (!suggestedServiceType || suggestedServiceType === ServiceType.NOT_CHARGEABLE) return null;
  return (
    <NoticeCard
      id={CallEndedAccessoryId.ServiceTypeSwitch}
      variant="brand"
      icon="alert-bubble"
      title={isSuccess ? t`You're all set!` : t`Update your service type`}
      testID="call-ended-accessory::service-type-switch"
    >
      {isSuccess ? (
        <ServiceTypeSwitchSuccessBody serviceType={suggestedServiceType} />
      ) : (
        <>
          <ServiceTypeSwitchBody serviceType={suggestedServiceType} />
          <Button size="sm" testID="call-ended-accessory::service-type-switch-cta" onPress={onPress}>
            <CallEndedNoticeButtonText>
              <Trans>Update now</Trans>
            </CallEndedNoticeButtonText>
          </Button>
        </>
      )}
    </NoticeCard>
  );
}
