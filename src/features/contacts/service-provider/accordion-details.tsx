/*
 * Shows the facts about a service provider in an accordion with three sections: opening hours,
 * links and company information. The helpers for hours and provider facts turn the provider into
 * rows, links and paragraphs, and the small components here only lay these out and translate their
 * labels. Links and company information show a sentence instead when there is nothing to list.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import type { ServiceProvider } from "#/src/api/types";
import { Accordion } from "#/src/design-system/accordion";
import { cn } from "#/src/design-system/cn";
import { Icon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { linking } from "#/src/platform/linking";
import { SectionTitle } from "../animated-details-layout/section-title";
import {
  buildOperatingHoursRows,
  type DayKey,
  getOperatingHoursTimezoneLabel,
  type OperatingHoursDay,
} from "./opening-hours";
import {
  getServiceProviderSocialLinks,
  type ServiceProviderSocialLink,
  splitCompanyInfoParagraphs,
} from "./provider-facts";

/**
 * Used for the ids of the day rows and link buttons, such as
 * `service-provider-accordion-details.hours.monday`. These don't depend on the `testID` property,
 * which names the outer view, the accordion and its triggers.
 */
const TEST_ID = "service-provider-accordion-details";

function OperatingHoursContent({
  rows,
  showPrimaryPhoneNumberTag,
}: {
  rows: readonly OperatingHoursDay[];
  /**
   * Set when the provider has more than one number, to say to which of them the hours belong.
   */
  showPrimaryPhoneNumberTag: boolean;
}) {
  const { t } = useLingui();
  // Built within the component because `t` needs the active language. The record type makes the
  // compiler demand a name for each `DayKey`.
  const days: Record<DayKey, string> = {
    monday: t`Monday`,
    tuesday: t`Tuesday`,
    wednesday: t`Wednesday`,
    thursday: t`Thursday`,
    friday: t`Friday`,
    saturday: t`Saturday`,
    sunday: t`Sunday`,
  };
  return (
    <View>
      {showPrimaryPhoneNumberTag ? (
        <View className="mb-1 self-start rounded-full bg-brand-weakest-enabled px-2 py-0.5">
          <Text variant="ppmoriCaptionHigh" className="text-brand-strongest">{t`Primary phone number`}</Text>
        </View>
      ) : null}
      {rows.map(({ key, hours, isToday }, index) => {
        // Today's row stands out by its heavier letters, for both the day and its hours.
        const variant = isToday ? "body2High" : "body2Normal";
        return (
          <View
            key={key}
            testID={`${TEST_ID}.hours.${key}`}
            className={cn(
              "min-h-11 flex-row items-center justify-between gap-4 py-2",
              index > 0 && "border-neutral-weaker border-t",
            )}
          >
            <Text variant={variant}>{days[key]}</Text>
            <Text variant={variant} className="max-w-[150px] text-right">
              {hours}
            </Text>
          </View>
        );
      })}
    </View>
  );
}

function SocialLinkButton({ link }: { link: ServiceProviderSocialLink }) {
  const { t } = useLingui();
  // A new kind of link needs an entry here and also an icon named `service-provider-` followed by
  // its key.
  const labels = { website: t`Website`, instagram: t`Instagram`, x: t`X`, facebook: t`Facebook` };
  // A failure to open the address is swallowed, so the press then has no visible effect and causes
  // no unhandled rejection.
  return (
    <IconButton
      variant="neutral"
      size="md"
      accessibilityLabel={labels[link.key]}
      accessibilityHint={t`Opens external link`}
      testID={`${TEST_ID}.link.${link.key}`}
      onPress={() => void linking.openURL(link.url).catch(() => {})}
    >
      <Icon name={`service-provider-${link.key}`} />
    </IconButton>
  );
}

function SocialLinksContent({ links }: { links: readonly ServiceProviderSocialLink[] }) {
  const { t } = useLingui();
  if (links.length === 0) return <Text>{t`No links available.`}</Text>;
  // The kind of link serves as the React key, so the list must hold at most one link of each kind.
  return (
    <View className="flex-row flex-wrap gap-3">
      {links.map((link) => (
        <SocialLinkButton key={link.key} link={link} />
      ))}
    </View>
  );
}

function CompanyInfoContent({ paragraphs }: { paragraphs: readonly string[] }) {
  const { t } = useLingui();
  // An empty list stands for a provider without a usable description.
  if (paragraphs.length === 0) return <Text>{t`No company information available.`}</Text>;
  return (
    <View className="gap-3">
      {paragraphs.map((paragraph, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a company may say the same twice
        <Text key={index}>{paragraph}</Text>
      ))}
    </View>
  );
}

/** Opening hours, links and a description, one of them open at a time. */
export function ServiceProviderAccordionDetails({
  serviceProvider,
  defaultValue,
  className,
  testID,
}: {
  serviceProvider: ServiceProvider;
  /**
   * Names the section that is open at first. The values must match those of the accordion's items
   * below; without one, no section is asked to open.
   */
  defaultValue?: "operating-hours" | "links" | "company-info";
  className?: string;
  testID?: string;
}) {
  const { t } = useLingui();
  // Undefined if the zone is not known, and the title then leaves out the brackets. With "EDT" it
  // reads "Operation hours (EDT)".
  const timezoneLabel = getOperatingHoursTimezoneLabel(serviceProvider);
  // The time is read anew on each render, so the mark for today moves on with the first render
  // after the day has changed. The words for "all day" and "closed" are passed in, as the helper
  // does not translate them itself.
  const rows = buildOperatingHoursRows(serviceProvider, new Date(), {
    allDay: t`All day`,
    closed: t`Closed`,
  });
  // Gives undefined without a `testID`, so that no id starts with the word "undefined".
  const idOf = (part: string) => testID && `${testID}.${part}`;
  return (
    <View testID={testID} className={cn("gap-2", className)}>
      <SectionTitle>{t`Details`}</SectionTitle>
      <Accordion type="single" variant="list" defaultValue={defaultValue} testID={idOf("accordion")}>
        <Accordion.Item value="operating-hours" listPosition="first">
          <Accordion.Trigger testID={idOf("operating-hours.trigger")}>
            <Accordion.Title>
              {timezoneLabel ? t`Operation hours (${timezoneLabel})` : t`Operation hours`}
            </Accordion.Title>
          </Accordion.Trigger>
          <Accordion.Content>
            <OperatingHoursContent
              rows={rows}
              showPrimaryPhoneNumberTag={serviceProvider.phone_numbers.length > 1}
            />
          </Accordion.Content>
        </Accordion.Item>
        <Accordion.Divider />
        <Accordion.Item value="links" listPosition="middle">
          <Accordion.Trigger testID={idOf("links.trigger")}>
            <Accordion.Title>{t`Links & Social Media`}</Accordion.Title>
          </Accordion.Trigger>
          <Accordion.Content>
            <SocialLinksContent links={getServiceProviderSocialLinks(serviceProvider)} />
          </Accordion.Content>
        </Accordion.Item>
        <Accordion.Divider />
        <Accordion.Item value="company-info" listPosition="last">
          <Accordion.Trigger testID={idOf("company-info.trigger")}>
            <Accordion.Title>{t`Company Info`}</Accordion.Title>
          </Accordion.Trigger>
          <Accordion.Content>
            <CompanyInfoContent paragraphs={splitCompanyInfoParagraphs(serviceProvider.description)} />
          </Accordion.Content>
        </Accordion.Item>
      </Accordion>
    </View>
  );
}
