/*
 * Shows an icon and a short text over the list when a filter has no matches. The filter chooses
 * both the icon and the wording.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useWindowSize } from "#/src/platform/window";
import type { RecentsFilter } from "../list-view/contract";

/**
 * Share of the window's height above the message: a window of 800 puts it at 328.
 */
const TOP_SHARE = 0.41;

/**
 * Anything but "missed" gets the shield, which here means spam, since the component below returns
 * early for "all".
 */
const RecentsFilterEmptyIcon = ({ filter }: { filter: RecentsFilter }) => (
  <MavuIcon
    name={filter === "missed" ? "phone-check" : "shield-check"}
    size={36}
    className="text-icon-secondary-strong"
  />
);

/** Says that there are no missed or spam calls. Touches pass through to the list below. */
export function RecentsFilterEmptyState({ filter }: { filter: RecentsFilter }) {
  const { t } = useLingui();
  const { height } = useWindowSize();
  // This has to stay below the hooks, because React needs them called in the same order on each
  // render.
  if (filter === "all") return null;
  return (
    <View
      className="pointer-events-none absolute w-60 items-center gap-4 self-center"
      style={{ top: height * TOP_SHARE }}
    >
      <RecentsFilterEmptyIcon filter={filter} />
      <View className="gap-1">
        <Text variant="ppmoriBody1High" className="text-center text-neutral-strongest">
          {t`All clear`}
        </Text>
        <Text variant="subheadingNormal" className="text-center text-neutral-strong">
          {filter === "missed"
            ? t`Calls you don't answer will show up here.`
            : t`Calls we flag as spam will show up here.`}
        </Text>
      </View>
    </View>
  );
}
